#include "screens/home/SpeedUpOffer.h"

#include "config/QVAudioSgl.h"
#include "config/TimeTexts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/PriceOfTime.h"
#include "model/ShopFactory.h"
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
	if (left > 0 && !mCallBack.HasLostOwner())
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
	ShopFactory::RemoveResource({mCost}, [self = Ref(*this), cost = mCost](bool isPaid) {
		if (self)
			self->OnPaid(cost, isPaid);
		else if (isPaid)
			ShopFactory::AddResource({cost}, {});
	});
}

// It can be too late for what was paid: the time has run out meanwhile, or another board has come.
void SpeedUpOffer::OnPaid(const GSProto::AwardUnit &cost, bool isPaid)
{
	mIsPaying = false;
	if (!isPaid)
		return;
	if (mIsAnswered || mTime <= 0 || mCallBack.HasLostOwner()) {
		ShopFactory::AddResource({cost}, {});
		return;
	}
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
	Answer(enClickType::enType_YES);
}
