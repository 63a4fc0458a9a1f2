#include "lobby/cells/UIDeploy.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/ui/Sector.h"

#include <algorithm>

DESCRIBE(UIDeploy, mClockPointer, mClockFill)

namespace {
constexpr Color Friends{0.23828125f, 0.57421875f, 0.88671875f, 1}, Foes{0.9609375f, 0.29296875f, 0.19921875f, 1};
}

void UIDeploy::BeginCountDown(int groupID, float duration, bool bFriend)
{
	if ((*m_ExistUIDeploy)[groupID])
		return;
	if (IsCallPending<&UIDeploy::OnClockCountDownFinished>())
		OnClockCountDownFinished();
	(*m_ExistUIDeploy)[groupID] = *this;
	mGroupID = groupID;
	mIsFriend = bFriend;
	mBegin = Time::Game();
	mDuration = duration;
	GetObject().SetActive(true);
	CancelCalls<&UIDeploy::OnClockCountDownFinished>();
	CallLater<&UIDeploy::OnClockCountDownFinished>(duration);
	if (mClockFill) {
		mClockFill->color = bFriend ? Friends : Foes;
		mClockFill->fill = 0;
	}
}

void UIDeploy::OnFrame()
{
	if (!mClockPointer || mDuration <= 0)
		return;
	const float passed = std::min(float(Time::Game() - mBegin) / mDuration, 1.f);
	const Vec3 own = GetObject().LocalAngles();
	mClockPointer->SetLocalAngles({own.x, own.y, -360 * passed});
	if (mClockFill)
		mClockFill->fill = passed;
}

void UIDeploy::OnClockCountDownFinished()
{
	GetObject().SetActive(false);
	m_ExistUIDeploy->erase(mGroupID);
}
