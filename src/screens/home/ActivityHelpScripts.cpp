#include "screens/home/ActivityHelpScripts.h"

#include "config/LocManager.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/ActivityManager.h"
#include "screens/home/NamedElements.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroActivityHelpScript, Open, mLabelName, mLabelDes, mTextureInfoBg, mTextureInfoLeft, mTextureInfoMiddle,
	mTextureInfoRight)
DESCRIBE(FenroActivityHelp2Script, Open)

void FenroActivityHelpScript::Open(int iNoticeID)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroActivityHelpScript>())
		window->SetDisplay(iNoticeID);
}

void FenroActivityHelp2Script::Open(int iNoticeID)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroActivityHelp2Script>())
		window->SetDisplay(iNoticeID);
}

void FenroActivityHelpScript::OpenFor(int activity)
{
	switch (activity) {
	case eAT_Build:
		return Open(2);
	case eAT_Chest:
		return Open(3);
	case eAT_Map:
		return Open(18);
	case eAT_Map2:
		return Open(19);
	case eAT_Map3:
		return Open(22);
	case eAT_Map4:
		return FenroActivityHelp2Script::Open(35);
	}
}

void FenroActivityHelpScript::SetDisplay(int notice)
{
	const auto &row = ElementFactory::GetInstance().NoticeBoxItem(notice);
	if (!row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	mLabelName->SetText(texts.GetText(row->mName));
	mLabelDes->SetText(texts.GetText(row->mDes));
	mTextureInfoBg->SetDisplay(row->mWindowBg);
	namedElements::Show(mTextureInfoLeft, row->mLeftElement);
	namedElements::Show(mTextureInfoMiddle, row->mMiddleElement);
	namedElements::Show(mTextureInfoRight, row->mRightElement);
}
