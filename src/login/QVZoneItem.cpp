#include "login/QVZoneItem.h"

#include "config/LocManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(QVZoneItem, mName, mDelay, mStatus, mDes, mFastObj, OnClicked)

void QVZoneItem::SetDisplay(const NetZone &zone, bool isChosen)
{
	GetObject().SetActive(true);
	SetFastState(false);
	mDes->SetActive(isChosen);
	mData = zone;
	UpdateDisplay();
}

void QVZoneItem::SetFastState(bool isFastest)
{
	mFastObj->SetActive(isFastest);
}

void QVZoneItem::UpdateDisplay()
{
	const LocManager &texts = LocManager::GetInstance();
	mName->SetText(Format(texts.GetText(enLanguage::KEY_STR_2499), mData.mName));
	const int delay = mData.mDelay;
	mDelay->SetText(delay < 0    ? texts.GetText(enLanguage::KEY_LOGIN_SERVER_TESTING)
					: delay == 0 ? "<1ms"
								 : std::to_string(delay) + "ms");
	mStatus->GetObject().SetActive(delay >= 0);
	mStatus->SetSprite(delay < 50 ? "ic_s_speed1" : delay < 90 ? "ic_s_speed2" : "ic_s_speed3");
}
