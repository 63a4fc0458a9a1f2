#include "screens/home/CountdownScript.h"

#include "config/TimeTexts.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "ui/Countdown.h"

DESCRIBE(CountdownScript, mLabelTime)

void CountdownScript::CountDownFrom(int seconds)
{
	Countdown::Of(*mLabelTime).Run(seconds, Bind<&CountdownScript::ShowTime>(this));
}

std::string CountdownScript::TimeText(int seconds) const
{
	return timeTexts::HHMMSS(seconds);
}

void CountdownScript::ShowTime(int left)
{
	mLabelTime->SetText(left > 0 ? TimeText(left) : "");
}
