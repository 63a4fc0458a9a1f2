#include "engine/MainQueue.h"
#include "engine/World.h"
#include "engine/services/CrashReporter.h"
#include "support/ScriptedServices.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

using enum Ads::Happening;

namespace {
struct Viewer {
	explicit Viewer(Ads &ads)
	{
		ads.onStarted = [this](Ads::ConsentRules) { hasStarted = true; };
		ads.onHappening = [this](Ads::Happening happening) { seen.push_back(happening); };
	}
	std::vector<Ads::Happening> Next()
	{
		seen.clear();
		RunMainQueue();
		return seen;
	}
	bool hasStarted = false;
	std::vector<Ads::Happening> seen;
};

struct Customer {
	Purchases::Listener Listener()
	{
		return {.started = [this](Purchases &) { log.push_back("started"); },
			.failed = [this](Purchases::Refusal reason) { log.push_back("failed " + std::to_string(int(reason))); },
			.delivered =
				[this](Delivery &delivery) {
					log.push_back(delivery.product.id + " " + delivery.transaction);
					delivery.isComplete = completes;
				},
			.purchaseFailed = [this](const Product &, const std::string &reason) { log.push_back(reason); }};
	}
	std::vector<std::string> Next()
	{
		log.clear();
		RunMainQueue();
		return log;
	}
	std::vector<std::string> log;
	bool completes = false;
};

struct Bridge : Component {
	void OnSimpleRecvMsg(std::string text) { received = text; }
	std::string received;
	DESCRIBED(Bridge, Component)
};
DESCRIBE(Bridge, OnSimpleRecvMsg)
}

TEST(Services, WithoutAServiceEverythingFailsInALaterFrame)
{
	Ads &ads = Service<Ads>();
	Viewer viewer(ads);
	ads.Start("key", "device");
	EXPECT_FALSE(viewer.hasStarted);
	EXPECT_THAT(viewer.Next(), IsEmpty());
	EXPECT_TRUE(viewer.hasStarted);
	ads.Load("unit");
	EXPECT_FALSE(ads.IsReady("unit"));
	ads.Show("unit");
	EXPECT_THAT(viewer.Next(), ElementsAre(LoadFailed, DisplayFailed));

	Customer customer;
	Service<Purchases>().Start({"pack1"}, customer.Listener());
	EXPECT_THAT(customer.Next(), ElementsAre("failed 0"));

	bool isSignedIn = true;
	Service<GamesService>().SignIn([&](bool answer) { isSignedIn = answer; });
	EXPECT_TRUE(isSignedIn);
	RunMainQueue();
	EXPECT_FALSE(isSignedIn);
	EXPECT_THROW(Service<ChannelHost>().Call("e_init", {}), std::runtime_error);
	SetService<Ads>(nullptr);
}

TEST(Services, AnAdIsWatched)
{
	auto &ads = Script<ScriptedAds, Ads>();
	Viewer viewer(ads);
	ads.Load("unit");
	ads.Show("unit");
	EXPECT_THAT(viewer.Next(), ElementsAre(Loaded, Displayed));
	EXPECT_FALSE(ads.IsReady("unit"));
	ads.Watch();
	EXPECT_THAT(viewer.Next(), ElementsAre(Clicked, Rewarded, Hidden));
	ads.Watch(false);
	SetService<Ads>(nullptr); // a service that was removed reports nothing more
	EXPECT_THAT(viewer.Next(), IsEmpty());
}

TEST(Services, APaidProductComesAgainUntilItIsConfirmed)
{
	auto &shop = Script<ScriptedPurchases, Purchases>();
	shop.products = {{.id = "pack1", .isAvailable = true}, {.id = "pack2", .isAvailable = true}};
	Customer customer;
	shop.Start({"pack1", "pack2"}, customer.Listener());
	shop.Buy("pack1");
	EXPECT_THAT(customer.Next(), ElementsAre("started", "pack1 order 1"));
	shop.Start({"pack1", "pack2"}, customer.Listener());
	EXPECT_THAT(customer.Next(), ElementsAre("started", "pack1 order 1"));
	shop.Confirm("pack1");
	customer.completes = true;
	shop.Buy("pack2");
	EXPECT_THAT(customer.Next(), ElementsAre("pack2 order 2"));
	EXPECT_THAT(shop.open, IsEmpty());
	shop.player = ScriptedPurchases::Player::Declines;
	shop.Buy("pack2");
	EXPECT_THAT(customer.Next(), ElementsAre("UserCancelled"));
	SetService<Purchases>(nullptr);
}

TEST(Services, TheHostAnswersAnObjectByName)
{
	auto &host = Script<ScriptedChannelHost, ChannelHost>();
	host.answers["e_pay"] = "";
	host.Call("e_pay", {"pack1", "4.99"});
	EXPECT_THAT(host.calls, ElementsAre("e_pay pack1#4.99"));

	Bridge &bridge = NewObject("NativeBridgeManager").Add<Bridge>();
	host.Send("NativeBridgeManager", "OnSimpleRecvMsg", "Pay#1#pack1");
	EXPECT_EQ(bridge.received, "");
	World::Frame(0.1f);
	EXPECT_EQ(bridge.received, "Pay#1#pack1");
	World::End();
	SetService<ChannelHost>(nullptr);
}
