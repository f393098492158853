/*
 * Builds the quiz slice, with `QUIZ_RESET` as its action type.
 */
import { defineSlice } from '@/app/store/defineSlice';

export const quizSlice = defineSlice({}, 'QUIZ_RESET', {});
