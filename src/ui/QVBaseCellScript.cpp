#include "ui/QVBaseCellScript.h"

#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "ui/QVGridScript.h"

DESCRIBE(QVBaseCellScript, mWidth, mHeight, mIsSupportLongTap)

int QVBaseCellScript::Index() const
{
	return mGrid ? mRow * mGrid->Columns() + mCol : 0;
}

bool QVBaseCellScript::IsHeldLong() const
{
	constexpr double longTap = 0.1;
	return mIsSupportLongTap && Time::Real() - mPressTime >= longTap;
}

void QVBaseCellScript::TouchPressed(bool isPressed)
{
	if (!mIsSupportLongTap || !mGrid)
		return;
	mIsPress = isPressed;
	if (isPressed) {
		mPressStartPos = Input::LastTouchPosition();
		mPressTime = Time::Real();
		mGrid->onCellPressStart.Raise(*this);
	} else if (IsHeldLong()) {
		mGrid->onCellPressEnd.Raise(*this);
	}
}

void QVBaseCellScript::TouchClicked()
{
	if (!IsHeldLong())
		OnCellOnClick();
}

void QVBaseCellScript::OnCellOnClick()
{
	mIsSelected = true;
	if (mGrid)
		mGrid->HandleCellClick(*this);
}

void QVBaseCellScript::OnFrame()
{
	constexpr float stillness = 10; // pixels
	if (mIsPress && mGrid && IsHeldLong() && glm::distance(Input::LastTouchPosition(), mPressStartPos) < stillness)
		mGrid->onCellPress.Raise(*this);
}
