#pragma once

#include "engine/services/Ads.h"
#include "engine/services/Analytics.h"
#include "engine/services/ChannelHost.h"
#include "engine/services/Purchases.h"
#include "engine/services/SignIn.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

// Services that a test tells what to answer. `auto &ads = Script<ScriptedAds, Ads>();` installs one and returns it; it
// stays, with what it remembers, until the next one or SetService<Ads>(nullptr).
template <class Scripted, class Kind>
Scripted &Script()
{
	auto service = std::make_unique<Scripted>();
	Scripted &scripted = *service;
	SetService<Kind>(std::move(service));
	return scripted;
}

class ScriptedAds : public Ads {
public:
	ConsentRules rules = ConsentRules::DoNotApply;
	bool loads = true;
	bool isLoaded = false;
	bool isShowing = false;

	// The player closes the video: at its end, with the reward, or before.
	void Watch(bool toTheEnd = true)
	{
		isShowing = false;
		if (toTheEnd) {
			Tell(Happening::Clicked);
			Tell(Happening::Rewarded);
		}
		Tell(Happening::Hidden);
	}

	void Start(const std::string &, const std::string &) override
	{
		Later([this] { onStarted(rules); });
	}
	void Load(const std::string &) override
	{
		isLoaded = loads;
		Tell(loads ? Happening::Loaded : Happening::LoadFailed);
	}
	bool IsReady(const std::string &) const override { return isLoaded; }
	void Show(const std::string &) override
	{
		isShowing = std::exchange(isLoaded, false);
		Tell(isShowing ? Happening::Displayed : Happening::DisplayFailed);
	}
};

// A shop that keeps its open sales when the game restarts.
class ScriptedPurchases : public Purchases {
public:
	enum class Player { Pays, Declines, Hesitates };

	std::vector<Product> products;
	Player player = Player::Pays;
	std::vector<Delivery> open; // paid, not confirmed

	// The player pays after all, having hesitated.
	void Pay(const std::string &id)
	{
		mSales++;
		open.push_back({*Find(id), "receipt " + std::to_string(mSales), "order " + std::to_string(mSales)});
		Deliver(open.back().transaction);
	}

	void Start(const std::vector<std::string> &, Listener listener) override
	{
		mListener = std::move(listener);
		if (products.empty()) {
			Later([this] { mListener.failed(Refusal::NoProducts); });
			return;
		}
		Later([this] { mListener.started(*this); });
		for (const Delivery &sale : open)
			Deliver(sale.transaction);
	}
	std::vector<Product> Products() const override { return products; }
	const Product *Find(const std::string &id) const override
	{
		auto product = std::ranges::find(products, id, &Product::id);
		return product == products.end() ? nullptr : &*product;
	}
	void Buy(const std::string &id) override
	{
		if (player == Player::Pays)
			Pay(id);
		else if (player == Player::Declines)
			Later([this, product = *Find(id)] { mListener.purchaseFailed(product, "UserCancelled"); });
	}
	void Confirm(const std::string &id) override
	{
		std::erase_if(open, [&](const Delivery &sale) { return sale.product.id == id; });
	}

private:
	void Deliver(const std::string &transaction)
	{
		Later([this, transaction] {
			auto sale = std::ranges::find(open, transaction, &Delivery::transaction);
			if (sale == open.end())
				return;
			Delivery delivery = *sale;
			mListener.delivered(delivery);
			if (delivery.isComplete)
				std::erase_if(open, [&](const Delivery &sale) { return sale.transaction == transaction; });
		});
	}

	Listener mListener;
	int mSales = 0;
};

class ScriptedSocialNetwork : public SocialNetwork {
public:
	std::string userId; // empty: the player refuses to sign in
	DateTime expiry;
	bool isInitialised = false;
	bool isSignedIn = false;

	bool IsInitialised() const override { return isInitialised; }
	void Initialise(Handler<> done, Handler<bool>) override
	{
		isInitialised = true;
		Later([done] { done(); });
	}
	bool IsSignedIn() const override { return isSignedIn; }
	void SignIn(const std::vector<std::string> &, Handler<const Answer &> answer) override
	{
		isSignedIn = !userId.empty();
		Later(
			[=, this] { answer({.isSignedIn = isSignedIn, .userId = userId, .error = isSignedIn ? "" : "refused"}); });
	}
	DateTime TokenExpiry() const override { return expiry; }
};

class ScriptedGamesService : public GamesService {
public:
	std::string userId; // empty: the player refuses to sign in
	std::map<std::string, double> progress;

	void SignIn(Handler<bool> answer) override
	{
		Later([=, this] { answer(!userId.empty()); });
	}
	std::string UserId() const override { return userId; }
	void ReportProgress(const std::string &achievement, double percent, Handler<bool> answer) override
	{
		progress[achievement] = percent;
		Later([answer] { answer(true); });
	}
};

// What the analytics services have heard, one line each: "level_up level=3".
template <class Kind>
class ListeningAnalytics : public Kind {
public:
	std::vector<std::string> heard;

protected:
	void Note(std::string line, const AnalyticsTexts &texts = {})
	{
		for (const auto &[name, text] : texts)
			line += " " + name + "=" + text;
		heard.push_back(line);
	}
};

class ScriptedEngineAnalytics : public ListeningAnalytics<EngineAnalytics> {
public:
	void Event(const std::string &name, const AnalyticsTexts &texts) override { Note(name, texts); }
};

class ScriptedGameAnalytics : public ListeningAnalytics<GameAnalytics> {
public:
	void Event(const std::string &name, int, const AnalyticsTexts &texts) override { Note(name, texts); }
	void Registered(const std::string &account, const Profile &profile, const std::string &invitationCode) override
	{
		Note("registered " + account + " as " + profile.name + " by " + invitationCode);
	}
	void RoleCreated(const std::string &account) override { Note("created " + account); }
	void LoggedIn(const std::string &account, const Profile &) override { Note("logged in " + account); }
	void OrderPlaced(const std::string &account, const Order &order) override
	{
		Note("placed " + account + " " + order.id + " " + std::to_string(order.amount) + " " + order.currency);
	}
	void OrderPaid(const std::string &account, const Order &order, const std::string &paymentType) override
	{
		Note("paid " + account + " " + order.id + " " + std::to_string(order.amount) + " " + order.currency + " " +
			 paymentType);
	}
	void PaymentReceived(const std::string &account, const Order &order, const std::string &way) override
	{
		Note("received " + account + " " + order.id + " by " + way);
	}
	void Pause() override { Note("pause"); }
};

class ScriptedAttribution : public ListeningAnalytics<Attribution> {
public:
	void Event(const std::string &name, const AnalyticsTexts &texts) override { Note(name, texts); }
	void SetCustomer(const std::string &id) override { Note("customer " + id); }
};

class ScriptedChannelHost : public ChannelHost {
public:
	std::map<std::string, std::string> answers; // by method; others fail
	std::vector<std::string> calls;             // "e_pay a#b"

	std::string CallForText(const std::string &method, const std::vector<std::string> &texts) override
	{
		if (!answers.contains(method))
			return ChannelHost::CallForText(method, texts);
		std::string call = method;
		for (std::size_t i = 0; i < texts.size(); i++)
			call += (i == 0 ? " " : "#") + texts[i];
		calls.push_back(call);
		return answers[method];
	}
	using ChannelHost::Send;
};
