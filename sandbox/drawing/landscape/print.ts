import { landscape } from './landscape';

// A program of its own: writes the picture of the day given as its argument to the standard output.
process.stdout.write(landscape(Number(process.argv[2])));
