#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "garden/rules/Cell.h"

#include <vector>

class Tuvo;

// Houses in which workers sleep. The workers of one house sleep one after the other, in the order in which they came,
// and the night only gets shorter by what the player does: a heart, a video for one of them, diamonds for all. They
// move with their house, and wake when it disappears. So far nobody gives a worker a house.
class TuvoHouses : public QVMonoSignleton<TuvoHouses> {
public:
	// Sends a worker to bed. Returns false if it does not stand on its house, which it then loses.
	bool DoSleep(Tuvo &tuvo);
	// Wakes a worker. With `remove`, it is also taken off the house's list; otherwise it is to come back.
	void InterruptSleep(Tuvo &tuvo, bool remove);
	// Returns the house in which this worker would wake soonest; of two equal ones, the nearer.
	Ref<Object> FindSleepBlock(const Tuvo &tuvo) const;

	static int GetCurSleepTuvoInHouse(const Object &house);
	float GetTotalSleepTime(const Object &house) const; // seconds until its last worker wakes
	std::vector<Ref<Object>> FindTuvoHouseInSleeping() const;
	static bool IsAllTuvosSleeping();

	void FinishOneSleep(Object &house); // wakes the strongest worker
	void FinishAllSleep(Object &house);
	void tickSleep(Object &house, int timeMs);

	// The house that offers a video now. If there is none, one is chosen at random.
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
