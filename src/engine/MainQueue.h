#pragma once

#include <functional>

// How answers of other threads reach the game: web requests, pings and services hand their callbacks over here, and the
// frame loop runs them first thing in a frame. Code on the main thread uses it too, to answer a call later.

// Any thread. The work runs in the order of handing over, at the earliest in the next frame.
void CallOnMain(std::function<void()> work);

// The frame loop. Work that fails is logged, and the next goes on; work that comes in meanwhile waits for the next
// call.
void RunMainQueue();

// A program that plays fast (`--fast`) lets no real time pass between its frames, and would leave every server far
// behind. So requests to others are counted here, on the main thread, and such a program waits for an answer before its
// next frame. It does not wait long, as some requests have no answer.
void ExpectAnswers(int count = 1);
void AnswerHasCome();
void WaitForAnswers();
// Any thread: ends the wait, as there is something to do in the next frame. CallOnMain does it by itself.
void WakeMain();

// Forgets what is waiting, so that a program torn down inside a test leaves no answers to the next one.
void ClearMainQueue();
