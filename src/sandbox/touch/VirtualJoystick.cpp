#include "sandbox/touch/VirtualJoystick.h"

#include "engine/Device.h"
#include "engine/World.h"
#include "engine/ui/UIRoot.h"

#include <algorithm>
#include <utility>

DESCRIBE(VirtualJoystick, mRadius, mInputManager)

void VirtualJoystick::OnStart()
{
	mInitPosition = GetObject().LocalPosition();
}

void VirtualJoystick::TouchDragStarted()
{
	mIsHeld = true;
	if (mInputManager)
		mInputManager->OnJoystickStart({GetObject().Name()});
}

void VirtualJoystick::TouchDragged(Vec2 pixels)
{
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	OnDrag(pixels * (root ? root->ManualHeight() / ThisDevice().ScreenSize().y : 1));
}

void VirtualJoystick::OnDrag(Vec2 movement)
{
	const Vec2 rest(mInitPosition);
	Vec2 away = Vec2(GetObject().LocalPosition()) + movement - rest;
	if (const float length = glm::length(away); length >= mRadius)
		away *= mRadius / length;
	GetObject().SetLocalPosition({rest + away, 0});
	if (mInputManager)
		mInputManager->OnJoystickMove({GetObject().Name(), away / mRadius});
}

void VirtualJoystick::OnEndDrag()
{
	if (!std::exchange(mIsHeld, false))
		return;
	GetObject().SetLocalPosition(mInitPosition);
	if (mInputManager)
		mInputManager->OnJoystickEnd({GetObject().Name()});
}

bool VirtualJoystick::Reaches(Vec2 pixel) const
{
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	const Ref<Object> parent = GetObject().Parent();
	if (!root || !parent)
		return false;
	const Vec2 away = glm::abs(Vec2(parent->ToLocal(root->PlaceOf(pixel))) - Vec2(mInitPosition));
	return std::max(away.x, away.y) <= mRadius;
}

bool VirtualJoystick::IsInReach(Vec2 pixel)
{
	bool isInReach = false;
	World::ForEachTop([&](const Object &top) {
		for (const Ref<VirtualJoystick> &stick : top.GetAllBelow<VirtualJoystick>())
			isInReach |= stick->Reaches(pixel);
	});
	return isInReach;
}
