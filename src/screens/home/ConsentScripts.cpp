#include "screens/home/ConsentScripts.h"

#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/WidgetTouch.h"
#include "login/MapScenes.h"
#include "model/PlayerNotes.h"
#include "platform/AdManager.h"
#include "screens/home/ScreenParts.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <array>

DESCRIBE(FenroGDPRTipScript, Open, mPage1Obj, mPage2Obj, mPage3Obj, mPage4Obj, mClauses, mGrid, mLabelItem, ShowPage1,
	ShowPage2, ShowPage3, ShowPage4, OnClause1Click, OnClause2Click, OnClause3Click, AcceptAllClause,
	OnDeleteAccountClick)
DESCRIBE(FenroNeedGDPRTipScript, OnTapClick)
DESCRIBE(FenroCommonPrivacyPolicyMessageBoxScript, Open, OnTermsOfServiceClick, OnPrivacyPolicyClick, OnSaleInfoClick,
	OnDeleteAccountClick, OnInputLeftBtnClick, OnInputMiddleBtnClick, OnInputRightBtnClick, OnClosePage2Click,
	OnClosePage3Click)

namespace {
// Numbers of texts.
enum : int {
	Ok = 24,
	Cancel = 25,
	SaleOn = 2324,
	DeleteAccount = 2325,
	AllWillBeDeleted = 2332,
	AllWillBeGone = 2333,
	MaybeSold = 2336,
	DoNotSell = 2337,
	SwitchSaleOff = 2338,
	ReallySure = 2339,
	NoWayBack = 2340,
	DeleteForGood = 2341,
	Goodbye = 2342,
	IsDeleted = 2343,
	SaleOff = 2344,
	ReadTheTerms = 2414,
	NotDeleted = 62100,
};

void Leave(enClickType)
{
	Quit();
}
}

void FenroGDPRTipScript::Open(bool isLogin)
{
	AdManager &ads = AdManager::GetInstance();
	if (isLogin && (ads.IsConsentComplete() || !AdManager::IsShowGDPRTip))
		return;
	FenroNeedGDPRTipScript::Close();
	const auto window = UIRootCacheManager::GetFunc<FenroGDPRTipScript>();
	if (!window)
		return;
	if (PlayerNotes::Get(LocalConstKey::FenroGDPRTip) != "true") {
		ads.SetHasUserConsent(true);
		ads.SetIsAgeRestrictedUser(true);
		ads.SetPersonalInformation(true);
		PlayerNotes::Set(LocalConstKey::FenroGDPRTip, "true");
	}
	window->ShowPartners();
	window->ShowPage1();
}

void FenroGDPRTipScript::OnCloseAnimation()
{
	AccountEndScript::OnCloseAnimation();
	FenroNeedGDPRTipScript::Open();
}

void FenroGDPRTipScript::ShowPartners()
{
	if (mGrid->ChildCount() > 0)
		return;
	std::vector<std::string> pages = BuildSystemConfig::PARTNER_PAGES;
	pages.push_back(BuildSystemConfig::PRIVACY_PAGE);
	for (const std::string &page : pages) {
		const Ref<Object> link = AddChild(*mGrid, mLabelItem);
		link->SetActive(true);
		link->GetBelow<Label>()->SetText("[url=" + page + "][u]" + page + "[/u][/url]");
	}
	mGrid->Get<Grid>()->LayOut();
}

void FenroGDPRTipScript::ShowPage(const Ref<Object> &page)
{
	for (const Ref<Object> &each : {mPage1Obj, mPage2Obj, mPage3Obj, mPage4Obj})
		each->SetActive(each == page);
}

void FenroGDPRTipScript::ShowPage3()
{
	ShowClauses();
	ShowPage(mPage3Obj);
}

void FenroGDPRTipScript::ShowPage4()
{
	if (AdManager::GetInstance().IsConsentComplete())
		Close();
	else
		ShowPage(mPage4Obj);
}

void FenroGDPRTipScript::ShowClauses()
{
	const AdManager &ads = AdManager::GetInstance();
	const std::array clauses{ads.GetHasUserConsent(), ads.GetIsAgeRestrictedUser(), ads.GetPersonalInformation()};
	for (std::size_t i = 0; i < std::min(mClauses.size(), clauses.size()); i++)
		screenParts::ShowSwitch(*mClauses[i], clauses[i]);
}

void FenroGDPRTipScript::OnClause1Click()
{
	AdManager &ads = AdManager::GetInstance();
	ads.SetHasUserConsent(!ads.GetHasUserConsent());
	ShowClauses();
}

void FenroGDPRTipScript::OnClause2Click()
{
	AdManager &ads = AdManager::GetInstance();
	ads.SetIsAgeRestrictedUser(!ads.GetIsAgeRestrictedUser());
	ShowClauses();
}

void FenroGDPRTipScript::OnClause3Click()
{
	AdManager &ads = AdManager::GetInstance();
	ads.SetPersonalInformation(!ads.GetPersonalInformation());
	ShowClauses();
}

void FenroGDPRTipScript::AcceptAllClause()
{
	AdManager &ads = AdManager::GetInstance();
	ads.SetHasUserConsent(true);
	ads.SetIsAgeRestrictedUser(true);
	ads.SetPersonalInformation(true);
	Close();
}

void FenroGDPRTipScript::OnDeleteAccountClick()
{
	UIMessageBoxSgl::Open({.mTitle = TextOf(DeleteAccount),
							  .mContent = TextOf(AllWillBeDeleted),
							  .mLeftBtnDes = TextOf(CommonText::Cancel),
							  .mRightBtnDes = TextOf(CommonText::Ok),
							  .mShowClose = false,
							  .mHarm = enMessageBoxHarm::Right},
		Bind<&FenroGDPRTipScript::HandleFirstAnswer>(this));
}

void FenroGDPRTipScript::HandleFirstAnswer(enClickType answer)
{
	if (answer != enClickType::enType_YES)
		return UIMessageBoxSgl::PopHidden();
	// The answers change places, so that a player who just goes on tapping where "OK" was keeps his account.
	UIMessageBoxSgl::Open({.mTitle = TextOf(ReallySure),
							  .mContent = TextOf(NoWayBack),
							  .mLeftBtnDes = TextOf(DeleteForGood),
							  .mRightBtnDes = TextOf(CommonText::Cancel),
							  .mShowClose = false,
							  .mHarm = enMessageBoxHarm::Left},
		Bind<&FenroGDPRTipScript::HandleSecondAnswer>(this));
}

void FenroGDPRTipScript::HandleSecondAnswer(enClickType answer)
{
	UIMessageBoxSgl::PopHidden();
	if (answer == enClickType::enType_NO) // the left answer: delete the account
		AskForTheEnd();
}

void FenroGDPRTipScript::OnAccountEnd(bool hasEnded)
{
	if (!hasEnded)
		return SampleTipsSgl::Open(TextOf(NotDeleted), TipsType::Warn);
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK,
							  .mTitle = TextOf(Goodbye),
							  .mContent = TextOf(IsDeleted),
							  .mMidBtnDes = TextOf(CommonText::Ok),
							  .mShowClose = false},
		Bind<&Leave>());
}

void FenroNeedGDPRTipScript::Open()
{
	const Ref<Object> root = FindObject("UIRootCache");
	if (!root || !AdManager::IsShowGDPRTip || AdManager::GetInstance().IsConsentComplete() ||
		UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroGDPRTip) ||
		root->GetBelow<FenroNeedGDPRTipScript>())
		return;
	AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "FenroNeedGDPRTip").Template());
}

void FenroNeedGDPRTipScript::Close()
{
	if (const Ref<Object> root = FindObject("UIRootCache"))
		if (const auto reminder = root->GetBelow<FenroNeedGDPRTipScript>())
			DestroyNow(reminder->GetObject());
}

void FenroNeedGDPRTipScript::OnCloseAnimation()
{
	Destroy(GetObject());
	FenroGDPRTipScript::Open(false);
}

void FenroCommonPrivacyPolicyMessageBoxScript::Open(const std::string &strMessageBox)
{
	const auto window = UIRootCacheManager::GetFunc<FenroCommonPrivacyPolicyMessageBoxScript>();
	if (!window)
		return;
	if (strMessageBox == "normal")
		return window->ShowPage1();
	window->ShowOnly("InitPage4");
	window->mOnEventCallBack = Bind<&FenroCommonPrivacyPolicyMessageBoxScript::HandleBeginning>(window.Get());
	window->GetObject().Find("Root/InitPage4/LabelDes")->Get<Label>()->SetText(TextOf(ReadTheTerms));
}

void FenroCommonPrivacyPolicyMessageBoxScript::HandleBeginning(enClickType answer)
{
	AdManager::GetInstance().SetPersonalInformation(answer == enClickType::enType_YES);
	UIRootCacheManager::DoClear();
	mapScenes::LoadMainScene();
}

void FenroCommonPrivacyPolicyMessageBoxScript::ShowOnly(const std::string &page)
{
	for (const char *each : {"Page1", "YesNoPage2", "LastQuestion", "YesNoPage3", "InitPage4"})
		GetObject().Find(std::string("Root/") + each)->SetActive(each == page);
}

void FenroCommonPrivacyPolicyMessageBoxScript::ShowPage1()
{
	ShowOnly("Page1");
	GetObject()
		.Find("Root/Page1/SaleInfo/LabelSaleInfo")
		->Get<Label>()
		->SetText(TextOf(AdManager::GetInstance().GetPersonalInformation() ? SaleOn : SaleOff));
}

void FenroCommonPrivacyPolicyMessageBoxScript::Ask(
	const std::string &page, const Question &question, OnEventCallBack callback)
{
	WidgetTouch::AskAnew();
	ShowOnly(page);
	mOnEventCallBack = std::move(callback);
	const Object &root = *GetObject().Find("Root/" + page);
	auto write = [&](const char *label, int text) {
		if (const Ref<Object> place = root.Find(label))
			place->Get<Label>()->SetText(TextOf(text));
	};
	write("LabelTitle", question.title);
	write("LabelTitle2", question.title2);
	write("LabelDes", question.content);
	const bool isChoice = question.cancel > 0;
	write(isChoice ? "Ok/LabelOk" : "Ok2/LabelOk2", question.ok);
	write("Cancel/LabelCancel", question.cancel);
	for (const char *button : {"Ok", "Cancel"})
		root.Find(button)->SetActive(isChoice);
	root.Find("Ok2")->SetActive(!isChoice);
}

void FenroCommonPrivacyPolicyMessageBoxScript::Answer(enClickType answer)
{
	if (const OnEventCallBack callback = std::exchange(mOnEventCallBack, {}))
		callback(answer);
	else
		CloseUI();
}

// A player who just goes on tapping must not agree by that.
void FenroCommonPrivacyPolicyMessageBoxScript::OnInputRightBtnClick()
{
	if (!WidgetTouch::IsInHaste())
		Answer(enClickType::enType_YES);
}

void FenroCommonPrivacyPolicyMessageBoxScript::OnTermsOfServiceClick()
{
	OpenPage(BuildSystemConfig::TERMS_PAGE);
}

void FenroCommonPrivacyPolicyMessageBoxScript::OnPrivacyPolicyClick()
{
	OpenPage(BuildSystemConfig::PRIVACY_PAGE);
}

void FenroCommonPrivacyPolicyMessageBoxScript::OnSaleInfoClick()
{
	if (AdManager::GetInstance().GetPersonalInformation())
		return Ask("YesNoPage3", {.content = MaybeSold, .ok = DoNotSell},
			Bind<&FenroCommonPrivacyPolicyMessageBoxScript::HandleSaleInfo>(this));
	AdManager::GetInstance().SetPersonalInformation(true);
	ShowPage1();
}

void FenroCommonPrivacyPolicyMessageBoxScript::HandleSaleInfo(enClickType)
{
	Ask("YesNoPage3", {.content = SwitchSaleOff, .ok = Ok, .cancel = Cancel},
		Bind<&FenroCommonPrivacyPolicyMessageBoxScript::HandleSaleAnswer>(this));
}

void FenroCommonPrivacyPolicyMessageBoxScript::HandleSaleAnswer(enClickType answer)
{
	if (answer == enClickType::enType_YES)
		AdManager::GetInstance().SetPersonalInformation(false);
	ShowPage1();
}

void FenroCommonPrivacyPolicyMessageBoxScript::OnDeleteAccountClick()
{
	Ask("YesNoPage2",
		{.title = DeleteAccount, .title2 = AllWillBeGone, .content = AllWillBeDeleted, .ok = Ok, .cancel = Cancel},
		Bind<&FenroCommonPrivacyPolicyMessageBoxScript::HandleFirstAnswer>(this));
}

void FenroCommonPrivacyPolicyMessageBoxScript::HandleFirstAnswer(enClickType answer)
{
	if (answer != enClickType::enType_YES)
		return ShowPage1();
	Ask("LastQuestion",
		{.title = ReallySure, .title2 = DeleteForGood, .content = NoWayBack, .ok = Ok, .cancel = Cancel},
		Bind<&FenroCommonPrivacyPolicyMessageBoxScript::HandleSecondAnswer>(this));
}

void FenroCommonPrivacyPolicyMessageBoxScript::HandleSecondAnswer(enClickType answer)
{
	ShowPage1();
	if (answer == enClickType::enType_YES)
		AskForTheEnd();
}

void FenroCommonPrivacyPolicyMessageBoxScript::OnAccountEnd(bool hasEnded)
{
	if (!hasEnded)
		return SampleTipsSgl::Open(TextOf(NotDeleted), TipsType::Warn);
	Ask("YesNoPage2", {.title = Goodbye, .content = IsDeleted, .ok = Ok}, Bind<&Leave>());
	AtEnd([] { Quit(); }); // even if he closes the window by its cross: without an account, nothing more would be saved
}
