#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "garden/rules/Cell.h"

#include <vector>

class Tuvo;

// Houses in which workers sleep. Those of one house sleep one after the other, in the order in which they came, and the
// night only gets shorter by what the player does: a heart, a film for one of them, diamonds for all. They move with
// their house, and wake when it goes. So far nobody gives a worker a house.
class TuvoHouses : public QVMonoSignleton<TuvoHouses> {
public:
	// The worker goes to bed; false, and it has no house any more, unless it stands on the one that it has.
	bool DoSleep(Tuvo &tuvo);
	// It wakes. Unless it is to come back it also leaves the list of the house.
	void InterruptSleep(Tuvo &tuvo, bool remove);
	// The one where it would sleep soonest; of two that are equal the nearer one.
	Ref<Object> FindSleepBlock(const Tuvo &tuvo) const;

	static int GetCurSleepTuvoInHouse(const Object &house);
	float GetTotalSleepTime(const Object &house) const; // seconds until the last one wakes
	std::vector<Ref<Object>> FindTuvoHouseInSleeping() const;
	static bool IsAllTuvosSleeping();

	void FinishOneSleep(Object &house); // of the strongest
	void FinishAllSleep(Object &house);
	void tickSleep(Object &house, int timeMs);

	// The house that offers a film now; one by chance when none does.
	Ref<Object> CurrentAdSleepRoom();
	void SetCurrentAdSleepRoom(Ref<Object> house) { currentAdSleepRoom = house; }

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	struct House {
		Ref<Object> block;
		Cell cell;
		std::vector<Ref<Tuvo>> sleepers;
		Ref<Object> buttons;
	};
	House *Find(const Object &house);
	const House *Find(const Object &house) const { return const_cast<TuvoHouses *>(this)->Find(house); }
	void Forget(const Object &house);
	void HandleSleepSpeedupAD(const Ref<Object> &house);
	void HandleSleepSpeedupDiamond(const Ref<Object> &house);

	std::vector<House> m_sleepInfo;
	Ref<Object> currentAdSleepRoom;

	DESCRIBED(TuvoHouses, Component)
};
