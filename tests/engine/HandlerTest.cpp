#include "engine/Handler.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct Listener : Referable {
	Listener(std::vector<int> &heard, int id) : heard(heard), id(id) {}
	void Hear(int) { heard.push_back(id); }

	std::vector<int> &heard;
	int id;
};
}

TEST(Ref, ReadsNoneOnceItsTargetIsGone)
{
	std::vector<int> heard;
	auto one = MakeOwned<Listener>(heard, 1);
	Ref<Listener> ref = one.get();
	RefMap<Listener, int> map{{ref, 5}};
	one.reset();
	EXPECT_FALSE(ref);
	EXPECT_EQ(ref, nullptr);
	EXPECT_EQ(ref, Ref<Listener>());
	EXPECT_THAT([&] { ref->id++; }, testing::ThrowsMessage<NoneError>("read through a Ref<Listener> that is none"));
	EXPECT_EQ(map.at(ref), 5);

	FreeRetired();
	auto reused = MakeOwned<Listener>(heard, 2);
	EXPECT_FALSE(ref);
}

// Short and long lists find their handlers in different ways, so everything is tried with both.
class MulticastOf : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Lengths, MulticastOf, testing::Values(0, 40));

TEST_P(MulticastOf, CallsTheListAsItStoodWhenTheRaiseBegan)
{
	std::vector<int> heard;
	Multicast<int> event;
	std::vector<Owned<Listener>> others;
	for (int i = 0; i < GetParam(); i++) {
		others.push_back(MakeOwned<Listener>(heard, 0));
		event.Add(Bind<&Listener::Hear>(others.back().get()));
	}
	auto a = MakeOwned<Listener>(heard, 1), b = MakeOwned<Listener>(heard, 2), late = MakeOwned<Listener>(heard, 3);
	auto hear = [](auto &who) { return Bind<&Listener::Hear>(who.get()); };
	auto raise = [&] {
		heard.clear();
		event.Raise(7);
		std::erase(heard, 0);
		return heard;
	};

	event.Add(hear(a));
	event.Add(hear(b));
	event.Add(hear(a));
	event.Remove(hear(a));
	EXPECT_THAT(raise(), ElementsAre(1, 2)) << "the last equal one goes";

	bool isFirst = true;
	Handler<int> change([&](int) {
		if (!std::exchange(isFirst, false))
			return;
		event.Remove(hear(b));
		event.Remove(hear(late));
		event.Add(hear(late));
		event.Raise(8);
	});
	event.Remove(hear(a));
	event.Remove(hear(b));
	event.Add(change);
	event.Add(hear(b));
	EXPECT_THAT(raise(), ElementsAre(3, 2)) << "the nested raise runs first and sees the changed list";
	EXPECT_THAT(raise(), ElementsAre(3));

	event.Remove(change);
	event.Add([](int) { throw std::runtime_error("fails"); });
	event.Add(hear(a));
	EXPECT_THROW(raise(), std::runtime_error);
	event.Clear();
	EXPECT_TRUE(event.Empty());
	EXPECT_THAT(raise(), ElementsAre());
}

TEST_P(MulticastOf, AnOwnerThatDiesDuringTheRaiseStillHears)
{
	std::vector<int> heard;
	Multicast<int> event;
	auto b = MakeOwned<Listener>(heard, 2);
	event.Add([&](int) { b.reset(); });
	event.Add(Bind<&Listener::Hear>(b.get()));
	for (int i = 0; i < GetParam(); i++)
		event.Add([](int) {});
	event.Raise(1);
	EXPECT_THAT(heard, ElementsAre(2));
	FreeRetired();
	event.Raise(1);
	EXPECT_THAT(heard, ElementsAre(2));
}

TEST_P(MulticastOf, ACopyGoesItsOwnWay)
{
	std::vector<int> heard;
	Multicast<int> event;
	auto gone = MakeOwned<Listener>(heard, 1), stays = MakeOwned<Listener>(heard, 2);
	event.Add(Bind<&Listener::Hear>(gone.get()));
	event.Add(Bind<&Listener::Hear>(stays.get()));
	for (int i = 0; i < GetParam(); i++)
		event.Add([](int) {});
	event.Remove(Bind<&Listener::Hear>(gone.get()));

	Multicast<int> copy = event;
	event.Clear();
	copy.Raise(1);
	EXPECT_THAT(heard, ElementsAre(2));
	EXPECT_EQ(copy.Count(), GetParam() + 1);
	copy = event;
	EXPECT_TRUE(copy.Empty());
}
