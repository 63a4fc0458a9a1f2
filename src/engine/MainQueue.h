#pragma once

#include <functional>

// How answers of other threads reach the game: web requests, pings and services hand their callbacks over here, and the
// frame loop runs them first thing in a frame. Code on the main thread uses it too, to answer a call later.

// Queues work for the main thread. Any thread may call this. The work runs in the order in which it was queued, at the
// earliest in the next frame.
void CallOnMain(std::function<void()> work);

// Runs the queued work; called by the frame loop. Work that fails is logged, and the rest still runs. Work that is
// queued meanwhile waits for the next call.
void RunMainQueue();

// With `--fast` no real time passes between the frames, and the game would leave every server far behind. So it counts
// its requests here, on the main thread, and waits for an answer before the next frame. It does not wait long, as some
// requests have no answer.
void ExpectAnswers(int count = 1);
void AnswerHasCome();
void WaitForAnswers();
// Ends WaitForAnswers, as there is something to do in the next frame. Any thread may call this; CallOnMain does it by
// itself.
void WakeMain();

// Drops the queued work, so that a test does not get the answers to the test before it.
void ClearMainQueue();
