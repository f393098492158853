/*
 * Names the moods a landscape can be painted in, each as eight colours and an optional night flag.
 * The rows give the colours by position, `light` puts a name to each, and the painting code mixes
 * neighbours such as `far` and `middle` for the depths in between.
 */
import type { Colour } from './sheet';

/** The colours of an hour of the day. */
export type Light = {
  /** The sky from its top to the horizon. */
  zenith: Colour;
  sky: Colour;
  horizon: Colour;
  sun: Colour;
  cloud: Colour;
  /** The land from the distance to the foreground. */
  far: Colour;
  middle: Colour;
  near: Colour;
  /**
   * Weakens glow and clouds, brings out the stars and keeps the birds away; when absent it counts
   * as day.
   */
  night?: boolean;
};

/**
 * All eight are plain numbers, so the compiler can't notice two in the wrong order.
 */
type Row = [Colour, Colour, Colour, Colour, Colour, Colour, Colour, Colour];

const light = ([zenith, sky, horizon, sun, cloud, far, middle, near]: Row): Light => ({
  zenith,
  sky,
  horizon,
  sun,
  cloud,
  far,
  middle,
  near,
});

export const lights = {
  dawn: light([0x3a66b0, 0xd9a3bd, 0xffd6a3, 0xfff6dc, 0xffd9cb, 0x9a8fc0, 0x4f5a96, 0x141f42]),
  morning: light([0x1f7fd0, 0x82c8ee, 0xf2f7e2, 0xfffdf0, 0xffffff, 0x7fb2cf, 0x3a8a84, 0x0c3a38]),
  golden: light([0x2b7fa6, 0xa9cfc0, 0xffd98a, 0xfffbe0, 0xfff0cf, 0xc2ab88, 0x6b8250, 0x17332a]),
  sunset: light([0x39307c, 0xe2637e, 0xffc070, 0xfff2c8, 0xffb08e, 0xb8638a, 0x63326f, 0x1c1236]),
  mist: light([0x2f8f9d, 0x9fd8cd, 0xfff0cf, 0xfffef2, 0xfffaf0, 0x86bdb6, 0x357f86, 0x0b2f3d]),
  spring: light([0x2f8be0, 0x9bd4f5, 0xfff5d6, 0xfffef4, 0xffffff, 0x93c2b4, 0x6fae4e, 0x1c5530]),
  desert: light([0x2a6f9e, 0xd9b7a8, 0xffd9a0, 0xfffae6, 0xffe6cf, 0xe6a987, 0xd0744c, 0x6b2a2c]),
  twilight: light([0x1d2c6b, 0x8a6fc0, 0xffb9a6, 0xfff0e0, 0xf4b4cb, 0x8572b4, 0x454288, 0x12153a]),
  night: { ...light([0x081338, 0x1b3f80, 0x5fa5bf, 0xf4f8ff, 0x7fa3cf, 0x3b69a0, 0x1d3a6b, 0x06102a]), night: true },
} satisfies Record<string, Light>;
