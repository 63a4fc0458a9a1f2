#include "ui/InfoShowScript.h"

#include "core/AssetBundleMgr.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "ui/InfoShowSgl.h"
#include "ui/VornBagItemScript.h"

DESCRIBE(InfoShowScript, mLabelContext, mLabelContext2, mBg, mRootObj, mCloseObj, mUIGrid, OnCloseClick)

void InfoShowScript::Open(
	const std::string &strContext, Vec3 vPos, float fTime, const std::vector<ShopItemInfo> &rewards)
{
	mRootObj->SetActive(true);
	mLabelContext2->GetObject().SetActive(false);
	// Empty lines at the end of the text make room for the cells.
	constexpr int linesOfCell = 3;
	const int rows = (int(rewards.size()) + mUIGrid->columns - 1) / mUIGrid->columns;
	mLabelContext->SetText(strContext + std::string(rows * linesOfCell, '\n'));
	ShowRewards(rewards);
	const Vec2 size = mBg->Size();
	if (const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>()) // the note hangs below `vPos`
		mRootObj->SetPosition(root->KeepOnScreen(vPos, {-size.x / 2, -size.y, size.x / 2, 0}));
	CloseAfter(fTime);
}

void InfoShowScript::Open2(const std::string &strContext, float fTime)
{
	mRootObj->SetActive(false);
	mLabelContext2->GetObject().SetActive(true);
	mLabelContext2->SetText(strContext);
	CloseAfter(fTime);
}

void InfoShowScript::ShowRewards(const std::vector<ShopItemInfo> &rewards)
{
	for (const Ref<Object> &old : mUIGrid->GetObject().Children())
		DestroyNow(old);
	const Ref<Object> cell = AssetBundleMgr::GetAssetObject(BundleKind::Ui, "BagItem").Template();
	for (const ShopItemInfo &reward : rewards) {
		Ref<Object> shown = AddChild(mUIGrid->GetObject(), cell);
		shown->SetLocalScale(Vec3(0.7f));
		shown->Get<VornBagItemScript>()->SetDisPlay(reward);
	}
	mUIGrid->LayOut();
}

void InfoShowScript::CloseAfter(float seconds)
{
	CancelCalls<&InfoShowScript::OnCloseClick>();
	mCloseObj->SetActive(seconds <= 0);
	if (seconds > 0)
		CallLater<&InfoShowScript::OnCloseClick>(seconds);
}

void InfoShowScript::OnCloseClick()
{
	InfoShowSgl::Hidden();
}
