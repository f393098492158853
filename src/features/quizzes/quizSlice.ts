import { defineSlice } from '@/core/store/defineSlice';

export const quizSlice = defineSlice({}, 'QUIZ_RESET', {});
