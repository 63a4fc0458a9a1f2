#include "screens/economy/FenroBuyWorkerScript.h"

#include "board/BoardWorkers.h"
#include "config/TextOf.h"
#include "core/GameTool.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"

DESCRIBE(FenroBuyWorkerScript, Open, mBtnObj)

namespace {
constexpr char WorkerPack[] = "com.kestrolan.fenro.pack7";
constexpr int WorksFor = 413, MoreText = 911;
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
	CancelCalls<&FenroBuyWorkerScript::UpdateLeftTime>();
	fTime = BoardWorkers::GetInstance().PurchasedWorkerLeftTime();
	mTimeObj->SetActive(fTime > 0);
	mBtnObj->SetActive(fTime <= 0);
	if (fTime > 0)
		CallEvery<&FenroBuyWorkerScript::UpdateLeftTime>(0, 1);
}

// The server may have moved the end meanwhile.
void FenroBuyWorkerScript::UpdateLeftTime()
{
	if (fTime <= 0)
		return CheckStoreItemState();
	fTime--;
	mLabelTime->SetText(TextOf(WorksFor) + ":[3e8b09]" + GameTool::GetNormalTimeBySecond(int(fTime)) + "[-]");
}
