#include "engine/MainQueue.h"

#include "engine/Log.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <thread>

using testing::ElementsAre;

TEST(MainQueue, RunsInOrderAndLeavesNewWorkForTheNextFrame)
{
	std::vector<int> ran;
	std::thread([&] {
		CallOnMain([&] {
			ran.push_back(1);
			CallOnMain([&] { ran.push_back(3); });
		});
		CallOnMain([&] { ran.push_back(2); });
	}).join();
	EXPECT_THAT(ran, ElementsAre());
	RunMainQueue();
	EXPECT_THAT(ran, ElementsAre(1, 2));
	RunMainQueue();
	EXPECT_THAT(ran, ElementsAre(1, 2, 3));
}

TEST(MainQueue, PlayingFastWaitsForWhatWasAsked)
{
	bool isAnswered = false;
	ExpectAnswers();
	std::jthread server([&] {
		CallOnMain([&] {
			AnswerHasCome();
			isAnswered = true;
		});
	});
	WaitForAnswers();
	RunMainQueue();
	EXPECT_TRUE(isAnswered);
}

TEST(MainQueue, LogsAFailureAndGoesOn)
{
	std::string log;
	const LogListener listener([&](LogLevel, std::string_view text) { log += text; });
	bool ranNext = false;
	CallOnMain([] { throw std::runtime_error("no such shop, on purpose"); });
	CallOnMain([&] { ranNext = true; });
	RunMainQueue();
	EXPECT_TRUE(ranNext);
	EXPECT_THAT(log, testing::HasSubstr("no such shop"));
}
