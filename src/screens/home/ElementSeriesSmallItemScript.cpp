#include "screens/home/ElementSeriesSmallItemScript.h"

#include "board/TileMapEditorManager.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "ui/InfoShowSgl.h"
#include "ui/LocManager.h"
#include "ui/UITextureInfo.h"

DESCRIBE(ElementSeriesSmallItemScript, mTextureInfo, mArrowObj, mLockObj, OnItemClick)

void ElementSeriesSmallItemScript::SetDisplay(int iElementID, bool isShowArrow)
{
	mElementID = iElementID;
	mTextureInfo->SetDisplay(iElementID);
	mArrowObj->SetActive(isShowArrow);
	UpdateData();
}

void ElementSeriesSmallItemScript::UpdateData()
{
	mIsLock = TileMapEditorManager::IsElementLocked(mElementID);
	mLockObj->SetActive(mIsLock);
	if (mIsLock)
		mTextureInfo->SetDisabledColor();
	else
		mTextureInfo->SetColor({1, 1, 1, 1}, 0.2f);
}

void ElementSeriesSmallItemScript::OnItemClick()
{
	const auto &row = ElementFactory::GetInstance().ElementItem(mElementID);
	if (mIsLock || !row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	const std::string description = texts.GetText(row->mBlockDes);
	InfoShowSgl::Open(
		description.empty() ? texts.GetText(ElementFactory::ElementNameLocID(row->mBlockName)) : description,
		GetObject().Position());
}
