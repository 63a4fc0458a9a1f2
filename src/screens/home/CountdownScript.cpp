#include "screens/home/CountdownScript.h"

#include "core/GameTool.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"

DESCRIBE(CountdownScript, mLabelTime)

void CountdownScript::CountDownFrom(int seconds)
{
	mLeftTime = seconds;
	CancelCalls<&CountdownScript::UpdateTime>();
	CallEvery<&CountdownScript::UpdateTime>(0, 1);
}

int CountdownScript::LeftNow()
{
	return mLeftTime > 0 ? mLeftTime-- : 0;
}

std::string CountdownScript::TimeText(int seconds) const
{
	return GameTool::GetFreeChestDscTimeBySecond(seconds);
}

void CountdownScript::UpdateTime()
{
	const int left = LeftNow();
	mLabelTime->SetText(left > 0 ? TimeText(left) : "");
}
