#include "screens/home/FenroRedWorkerScript.h"

#include "config/LocManager.h"
#include "config/TimeTexts.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "garden/ElementFactory.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroRedWorkerScript, Open, mLabelName, mTextureInfo, mLabelDes, mLabelTime, mProgressTime)

namespace {
constexpr int Notice = 4; // the row of the table "NoticeBox" about helpers
}

void FenroRedWorkerScript::Open(int iTime, int iTotalTime)
{
	if (Ref<FenroRedWorkerScript> window = UIRootCacheManager::GetFunc<FenroRedWorkerScript>())
		window->SetDisplay(iTime, iTotalTime);
}

void FenroRedWorkerScript::SetDisplay(int time, int totalTime)
{
	const LocManager &texts = LocManager::GetInstance();
	if (const auto &notice = ElementFactory::GetInstance().NoticeBoxItem(Notice)) {
		mLabelName->SetText(texts.GetText(notice->mName));
		mTextureInfo->SetDisplay(notice->mWindowBg);
		mLabelDes->SetText(texts.GetText(notice->mDes));
	}
	mLabelTime->SetText(timeTexts::HelperLeft(timeTexts::MMSS(time), "00ff00"));
	mProgressTime->SetValue(totalTime > 0 ? float(time) / totalTime : 0);
}
