#pragma once

#include "config/TableFiles.h"
#include "config/enGlobal.h"
#include "core/GlobalEventManager.h"
#include "garden/BoardCounters.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "support/ScriptedServer.h"

// A player who has signed in, with tables and a server that the test writes itself.
class SignedIn : public TableFiles {
protected:
	void SetUp() override
	{
		TableFiles::SetUp();
		server = std::make_unique<ScriptedServer>();
		GameManager::GetInstance().CreateActorFromNet();
	}
	void TearDown() override
	{
		TableFiles::TearDown();
		server.reset();
	}

	// Sets all counters of the player to this value.
	void HearCounters(int value)
	{
		for (int id = eP_Gold; id < eP_Num; id++)
			BoardCounters::GetInstance().SetFromServer(ePropId(id), value);
	}
	int Count(ePropId id) { return BoardCounters::GetInstance().Get(id); }

	// Returns a list that collects what all events with this number carry from now on.
	template <class Args>
	std::vector<Args> &Hear(int event)
	{
		auto heard = std::make_shared<std::vector<Args>>();
		GlobalEventManager::GetInstance().SubscribeEvent(
			event, [heard](int, const Value &args) { heard->push_back(args.As<Args>() ? *args.As<Args>() : Args()); });
		mHeard.push_back(heard);
		return *heard;
	}

	std::unique_ptr<ScriptedServer> server;

private:
	std::vector<std::shared_ptr<void>> mHeard;
};
