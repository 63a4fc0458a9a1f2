#include "screens/home/NoticeBoxScript.h"

#include "config/LocManager.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "windows/enFuncName.h"

DESCRIBE(NoticeBoxScript, OpenTask, mLabelDes, mLabelDes2)

void NoticeBoxScript::OpenTask(int iNoticeID)
{
	UIRootCacheManager::OpenTask(enFuncName_Tuvo_NoticeBox, [iNoticeID] {
		if (Ref<NoticeBoxScript> box = UIRootCacheManager::GetFunc<NoticeBoxScript>())
			box->SetDisplay(iNoticeID);
	});
}

void NoticeBoxScript::SetDisplay(int iNoticeID)
{
	const auto &notice = ElementFactory::GetInstance().NoticeBoxItem(iNoticeID);
	const LocManager &texts = LocManager::GetInstance();
	mLabelDes->SetText(notice ? texts.GetText(notice->mDes) : "");
	mLabelDes2->SetText(notice ? texts.GetText(notice->mDes2) : "");
	UIRootCacheManager::HasTold(enFuncName_Tuvo_NoticeBox);
}
