#include "tutorial/GuideWindows.h"

#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Object.h"
#include "engine/motion/Animator.h"
#include "model/ServerEvents.h"
#include "net/Request.h"
#include "records/gs_battle_room.h"

DESCRIBE(GuidPanelScript, mGuidObj, OnFinger)
DESCRIBE(GuidPanelSgl)
DESCRIBE(GuideTrainScript, mAnimator, mTopTra, mContentTra, mBottomTra, OnCloseClick, OnSkipClick)
DESCRIBE(GuideTrainSgl)
DESCRIBE(RoleDialogSgl)

namespace {
constexpr int RoomForTutorial = 1; // CMD_CREATE_ROOM_SC::iRoomType
}

void GuidPanelSgl::Open(Vec3 pixel, const Handler<> &callback)
{
	if (const Ref<GuidPanelScript> window = UIWindowSgl::Open())
		window->SetDisplay(pixel, callback);
}

void GuidPanelScript::SetDisplay(Vec3 pixel, const Handler<> &callback)
{
	onGuidCallBack.Add(callback);
	mGuidObj->SetPosition(GetObjPosition(pixel));
}

Vec3 GuidPanelScript::GetObjPosition(Vec3 pixel) const
{
	for (const Camera *camera : Camera::All())
		if (camera->layers.mask >> GetObject().GetLayer() & 1)
			return camera->ScreenToWorld(pixel);
	return Vec3(0);
}

void GuidPanelScript::OnFinger()
{
	Multicast<> callbacks = onGuidCallBack;
	Close();
	callbacks.Raise();
}

void GuidPanelScript::Close()
{
	GuidPanelSgl::PopHidden();
}

void GuideTrainScript::OnCreated()
{
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_GLOBAL_REFRESH_HOMEUI, Bind<&GuideTrainScript::HandleRefreshEvent>(this));
	events.SubscribeEvent(EVENT_SET_NAME_UI_OPEN, Bind<&GuideTrainScript::HandleNameEvent>(this));
}

void GuideTrainScript::Play()
{
	if (!mAnimator)
		return;
	mAnimator->SetEnabled(true);
	mAnimator->Play("Train");
}

void GuideTrainScript::HandleRefreshEvent()
{
	if (GetObject().IsActiveInHierarchy())
		Play();
}

// The lesson stops while the player is asked for a name.
void GuideTrainScript::HandleNameEvent()
{
	if (mAnimator)
		mAnimator->SetEnabled(false);
	for (const Ref<Object> &part : {mTopTra, mContentTra, mBottomTra})
		if (part)
			part->SetLocalScale(Vec3(0));
}

void GuideTrainScript::OnCloseClick()
{
	GuideTrainSgl::PopHidden();
}

void GuideTrainScript::HandleCreateRoomEvent(const EventArgs_RoomInfo &room)
{
	if (room.mCreateRoomRes && room.mCreateRoomRes->iResult == 0 && room.mCreateRoomRes->iRoomType == RoomForTutorial)
		SendRequest(GSProto::CMD_ROOM_START, &GSProto::CSMessage::startRoom, {.bGuideBattle = true});
}
