#pragma once

#include "screens/home/AccountEndScript.h"
#include "ui/MessageBoxData.h"

#include <vector>

// The privacy window for players who by law decide which data the advertisers may have. As long as they refuse
// anything, it opens by itself at each start, and a reminder in the corner leads back to it.
class FenroGDPRTipScript : public AccountEndScript {
public:
	// At the login it opens only for players who still have something to decide.
	static void Open(bool isLogin);
	static void Close() { UIRootCacheManager::Close<FenroGDPRTipScript>(); }

	void OnCloseAnimation() override;

private:
	void ShowPage(const Ref<Object> &page);
	void ShowPage1() { ShowPage(mPage1Obj); }
	void ShowPage2() { ShowPage(mPage2Obj); }
	void ShowPage3();
	void ShowPage4();
	void ShowPartners();
	void ShowClauses();
	void OnClause1Click();
	void OnClause2Click();
	void OnClause3Click();
	void AcceptAllClause();

	void OnDeleteAccountClick();
	void HandleFirstAnswer(enClickType answer);
	void HandleSecondAnswer(enClickType answer);
	void OnAccountEnd(bool hasEnded) override;

	// Filled in by the template.
	Ref<Object> mPage1Obj, mPage2Obj, mPage3Obj, mPage4Obj;
	std::vector<Ref<Object>> mClauses; // the switches: consent, age, personal information
	Ref<Object> mGrid, mLabelItem;     // links to the partners' pages

	DESCRIBED(FenroGDPRTipScript, AccountEndScript)
};

// The reminder: a badge that leaves the board playable.
class FenroNeedGDPRTipScript : public FenroUI {
public:
	static void Open();
	static void Close();

	void OnCloseAnimation() override;

private:
	void OnTapClick() { CloseUI(); }

	DESCRIBED(FenroNeedGDPRTipScript, FenroUI)
};

// The privacy window for everybody else: the terms, the sale of data, and the end of the account.
class FenroCommonPrivacyPolicyMessageBoxScript : public AccountEndScript {
public:
	// `strMessageBox` is "normal", or "init" for the question before the first start, which nothing opens yet.
	static void Open(const std::string &strMessageBox);

private:
	struct Question {
		int title = 0, title2 = 0, content = 0;
		int ok = 0, cancel = 0; // texts of the buttons; without `cancel` there is only one
	};
	void ShowPage1();
	void ShowOnly(const std::string &page);
	void Ask(const std::string &page, const Question &question, OnEventCallBack callback);
	void Answer(enClickType answer);

	void HandleBeginning(enClickType answer); // the answer of the first start leads to the garden
	void OnTermsOfServiceClick();
	void OnPrivacyPolicyClick();
	void OnSaleInfoClick();
	void HandleSaleInfo(enClickType);
	void HandleSaleAnswer(enClickType answer);
	void OnDeleteAccountClick();
	void HandleFirstAnswer(enClickType answer);
	void HandleSecondAnswer(enClickType answer);
	void OnAccountEnd(bool hasEnded) override;

	void OnInputLeftBtnClick() { Answer(enClickType::enType_NO); }
	void OnInputMiddleBtnClick() { Answer(enClickType::enType_YES); }
	void OnInputRightBtnClick();
	void OnClosePage2Click() { ShowPage1(); }
	void OnClosePage3Click() { ShowPage1(); }

	OnEventCallBack mOnEventCallBack;

	DESCRIBED(FenroCommonPrivacyPolicyMessageBoxScript, AccountEndScript)
};
