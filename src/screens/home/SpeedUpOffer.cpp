#include "screens/home/SpeedUpOffer.h"

#include "config/QVAudioSgl.h"
#include "config/TimeTexts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/Ledger.h"
#include "model/PriceOfTime.h"
#include "ui/Countdown.h"
#include "ui/PriceOnButton.h"

DESCRIBE(SpeedUpOffer, mLabelTime, mLabelNeedDiamond, mSprite, OnPayClick)

void SpeedUpOffer::Begin(int seconds, const OnEventCallBack &callback)
{
	CancelAllCalls();
	mCallBack = callback;
	mIsPaying = mIsAnswered = false;
	GoOnWith(seconds);
}

void SpeedUpOffer::GoOnWith(int seconds)
{
	Countdown::Of(*this).Run(seconds, Bind<&SpeedUpOffer::CountDown>(this));
}

void SpeedUpOffer::CountDown(int left)
{
	mTime = left;
	if (mCallBack.HasLostOwner())
		return Answer(enClickType::enType_NO);
	if (left > 0)
		return ShowRest();
	Countdown::Of(*this).Stop();
	OnTimeOver();
}

void SpeedUpOffer::ShowRest()
{
	const PriceOfTime price = PriceOfTime::Of(mTime);
	mCost = {.iType = GSProto::enAwardType_Prop, .iId = price.currency, .iVal = price.cost};
	mLabelTime->SetText(timeTexts::HHMMSS(mTime));
	mSprite->SetSprite(price.picture);
	ShowPrice(*mSprite, *mLabelNeedDiamond, price.cost);
}

void SpeedUpOffer::Answer(enClickType type)
{
	if (std::exchange(mIsAnswered, true))
		return;
	CancelAllCalls();
	Countdown::Of(*this).Stop();
	if (mCallBack.HasLostOwner())
		return CloseUI();
	mCallBack(type);
}

void SpeedUpOffer::OnPayClick()
{
	if (mIsPaying || mIsAnswered || !mCallBack)
		return;
	mIsPaying = true;
	Ledger::Begin({.price = {mCost},
		.onPaid = [self = Ref(*this)] { return self && self->OnPaid(); },
		.onEnd =
			[self = Ref(*this)](bool) {
				if (self)
					self->mIsPaying = false;
			}});
}

// Called when the player has paid. Returns false, and the payment is given back, when it comes too late: the time is
// over, or another board has come.
bool SpeedUpOffer::OnPaid()
{
	if (mIsAnswered || mTime <= 0 || mCallBack.HasLostOwner())
		return false;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
	Answer(enClickType::enType_YES);
	return true;
}
