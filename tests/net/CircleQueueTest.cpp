#include "net/CircleQueue.h"

#include <gtest/gtest.h>

namespace {
std::string Pop(CircleQueue &ring, int count)
{
	std::string bytes(100, ' ');
	EXPECT_TRUE(ring.PopData(bytes.data(), count));
	return bytes.substr(0, count);
}
}

TEST(CircleQueue, TakesAllOrNothingAndKeepsTheOrderOverItsEnd)
{
	CircleQueue ring(8);
	EXPECT_FALSE(ring.PushData("12345678"));
	EXPECT_TRUE(ring.PushData("1234567"));
	EXPECT_FALSE(ring.PushData("8"));
	EXPECT_TRUE(ring.PushData(""));
	EXPECT_EQ(ring.GetFreeSize(), 1);
	EXPECT_EQ(Pop(ring, 6), "123456");

	EXPECT_TRUE(ring.PushData("abcde"));
	EXPECT_EQ(ring.GetFirstRun(), "7a");
	int count = 100;
	EXPECT_TRUE(ring.PeekData(nullptr, count));
	EXPECT_EQ(count, 6);
	count = 2;
	EXPECT_TRUE(ring.PopData(nullptr, count));
	EXPECT_EQ(ring.GetFirstRun(), "bcde");
	EXPECT_EQ(Pop(ring, 100), "bcde");
	EXPECT_EQ(ring.GetDataSize(), 0);
}

TEST(CircleQueue, RefusesANegativeCount)
{
	CircleQueue ring(8);
	ring.PushData("12");
	int count = -1;
	EXPECT_FALSE(ring.PopData(nullptr, count));
	EXPECT_EQ(count, -1);
	EXPECT_EQ(ring.GetDataSize(), 2);
	ring.Clear();
	EXPECT_EQ(ring.GetDataSize(), 0);
}
