#pragma once

#include "engine/Component.h"
#include "engine/PerRun.h"

#include <map>

class Sector;

// A clock over the place where a group of fighters lands: how long it still takes. Each group has one clock at a time.
class UIDeploy : public Component {
public:
	// Starts the clock. Does nothing while a clock already runs for the group.
	void BeginCountDown(int groupID, float duration, bool bFriend);

protected:
	void OnFrame() override;

private:
	void OnClockCountDownFinished();

	// Filled in by the template.
	Ref<Object> mClockPointer; // the hand
	Ref<Sector> mClockFill;

	bool mIsFriend = true;
	int mGroupID = 0;
	double mBegin = 0; // in game time
	float mDuration = 0;

	// The clocks that run, by group.
	inline static PerRun<std::map<int, Ref<UIDeploy>>> m_ExistUIDeploy;

	DESCRIBED(UIDeploy, Component)
};
