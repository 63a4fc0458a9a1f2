#include "core/GlobalEventManager.h"
#include "engine/World.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
GlobalEventManager &Bus()
{
	return GlobalEventManager::GetInstance();
}
}

class GlobalEvent : public testing::Test {
protected:
	void TearDown() override { World::End(); }

	EventNotify Say(std::string name)
	{
		return [this, name](int id, const Value &args) { heard.push_back(name + std::to_string(id + args.Int())); };
	}
	std::vector<std::string> Heard() { return std::exchange(heard, {}); }

	std::vector<std::string> heard;
};

TEST_F(GlobalEvent, ListenersHearInTheOrderOfTheirLastSubscription)
{
	EventNotify a = Say("a"), b = Say("b"), c = Say("c");
	Bus().SubscribeEvent(EVENT_KALO_TOUCHED, a).SubscribeEvent(EVENT_KALO_TOUCHED, b);
	Bus().SubscribeEvent(EVENT_KALO_TOUCHED, a).UnSubscribeEvent(EVENT_KALO_TOUCHED, c);
	Bus().SetEvent(int(EVENT_KALO_TOUCHED), 1000);
	EXPECT_THAT(Heard(), ElementsAre("b1309", "a1309"));
	Bus().UnSubscribeEvent(EVENT_KALO_TOUCHED, b);
	Bus().SetEvent(EVENT_KALO_TOUCHED);
	EXPECT_THAT(Heard(), ElementsAre("a309"));
	Bus().SetEvent(EVENT_LOGIN_OUT);
	EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(GlobalEvent, AListenerTakesWhatIsCarriedOrLeavesIt)
{
	struct Listener : Referable {
		void OnLayer(int layer) { heard.push_back(layer); }
		void OnSomething() { heard.push_back(-1); }
		std::vector<int> heard;
	} listener;
	Bus().SubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&Listener::OnLayer>(&listener));
	Bus().SubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&Listener::OnSomething>(&listener));
	Bus().SetEvent(EVENT_MAP_EDIT_SAVE, 5);
	Bus().UnSubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&Listener::OnSomething>(&listener));
	Bus().SetEvent(EVENT_MAP_EDIT_SAVE, 6);
	EXPECT_NONFATAL_FAILURE(
		Bus().SetEvent(int(EVENT_MAP_EDIT_SAVE), "not a layer"), "the event carries something else");
	EXPECT_THAT(listener.heard, ElementsAre(5, -1, 6));
}

TEST_F(GlobalEvent, AListenerWhoFailsKeepsItFromNobodyElse)
{
	Bus().SubscribeEvent(1, Say("a"));
	Bus().SubscribeEvent(1, [](int, const Value &) { throw std::runtime_error("on purpose"); });
	Bus().SubscribeEvent(1, Say("b"));
	Bus().SetEvent(1);
	EXPECT_THAT(Heard(), ElementsAre("a1", "b1"));
}

TEST_F(GlobalEvent, AnIdOutsideTheEventsIsRefused)
{
	for (int id : {-1, int(EVENT_GLOBAL_END)}) {
		EXPECT_THROW(Bus().SubscribeEvent(id, Say("c")), std::out_of_range);
		EXPECT_THROW(Bus().UnSubscribeEvent(id, nullptr), std::out_of_range);
		EXPECT_THROW(Bus().SetEvent(id), std::out_of_range);
	}
}
