#include "screens/economy/FenroBuyWorkerScript.h"

#include "board/BoardWorkers.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "ui/Countdown.h"

DESCRIBE(FenroBuyWorkerScript, Open, mBtnObj)

namespace {
constexpr char WorkerPack[] = "com.kestrolan.fenro.pack7";
constexpr int MoreText = 911;
}

void FenroBuyWorkerScript::Open()
{
	const Ref<FenroBuyWorkerScript> window = OpenOffer<FenroBuyWorkerScript>(WorkerPack);
	if (!window)
		return;
	window->mLabelDes2->SetText(TextOf(MoreText));
	window->CheckStoreItemState();
}

void FenroBuyWorkerScript::CheckStoreItemState()
{
	const int left = BoardWorkers::GetInstance().PurchasedWorkerLeftTime();
	mTimeObj->SetActive(left > 0);
	mBtnObj->SetActive(left <= 0);
	if (left > 0)
		Countdown::Of(*mLabelTime).Run(left, Bind<&FenroBuyWorkerScript::ShowLeftTime>(this));
}

// At 0, asks again whether the worker has left: the server may have moved the end meanwhile.
void FenroBuyWorkerScript::ShowLeftTime(int left)
{
	if (left == 0)
		return CheckStoreItemState();
	mLabelTime->SetText(timeTexts::HelperLeft(timeTexts::Coarse(left), "9ffa6d"));
}
