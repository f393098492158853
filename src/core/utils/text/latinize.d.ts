declare module 'latinize' {
  export default function latinize(text: string): string;
}
