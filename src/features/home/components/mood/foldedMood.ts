import dayjs from 'dayjs';
import { readText, remove, write } from '@/core/storage/database';

const KEY = 'hideUserMood';

const today = () => dayjs().format('DD-MM-YYYY');

/** The day's question stays folded until tomorrow. */
export const isMoodFolded = () => readText(KEY) === today();

export const setMoodFolded = (folded: boolean) => (folded ? write(KEY, today()) : remove(KEY));
