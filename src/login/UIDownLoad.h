#pragma once

#include "engine/Component.h"
#include "engine/services/SignIn.h"
#include "ui/MessageBoxData.h"

#include <optional>
#include <set>
#include <string>

class Label;
class Object;
class ProgressBar;
class QVZoneList;
struct DownLoadProgress;

// What the player sees on the first screen: how far the game's data is, a tip meanwhile, and then the sign-in. That
// goes by itself; only when it does not get through, the form with zones and buttons appears.
class UIDownLoad : public Component {
public:
	// Opens all of the game's data, then calls back once.
	void StartDecompression(Handler<> callback);
	void DoDownloadFinish() { OnDownloadFinish(); }
	void EndDownLoad() { OnDownloadFinish = {}; }
	// Whether all data is open.
	bool getDownloadFinishState() const { return mFinish; }
	void SetSlider(bool show);

	// Signs in with the last account.
	void ShowLoginButtons();
	// The sign-in was refused: the form comes at once.
	void EndLogin();
	// The server has answered this question, so the wait begins anew. A second answer to it, after a broken connection,
	// does not count as progress.
	void WaitLonger(int command);
	// While the player has a question to answer, the wait for the server rests.
	void WaitForPlayer(bool isOn);

	// The ways to sign in that the form offers.
	void OnGuestClick();
	void OnGamesServiceClick();
	void OnSocialNetworkClick();

protected:
	void OnStart() override;

private:
	void OnAssetBundleProgress(const DownLoadProgress &progress);
	void OnAssetBundleInitFinish(bool isWhole, const std::string &strErrMsg);
	void HandleTryAgain(enClickType button);

	// Only the desktop's key ring can prove that a linked garden is the player's, and it may still be locked.
	void SignInByLink();
	void AskKeyRingAgain();
	void OnToken(const std::optional<std::string> &token);
	void TellKeyRing();

	// All are empty for a guest.
	void LogInAs(const std::string &type, const std::string &user, const std::string &token);
	void OnGamesServiceAnswer(bool isSignedIn);
	void OnSocialNetworkAnswer(const SocialNetwork::Answer &answer);
	void DoRealLogin();
	void HideLoginForm();
	void AwaitAnswer();
	void StopWaiting();
	void TellSilence();
	void Say(int text);
	void ReShowLoginForm();
	void ShowLoginForm();

	// Filled in by the template.
	Ref<Label> mContent; // the tip, and that the server is silent
	Ref<Label> mTitle;   // on the bar
	Ref<ProgressBar> mSlider;
	Ref<Object> mNameCh; // the name of the game: for most builds, and for those of the two large shops
	Ref<Object> mNameNoCh;
	Ref<QVZoneList> mZoneList;
	Ref<Object> mLoginForm;
	Ref<Object> mNetObj; // while a sign-in is under way

	std::set<int> mAnswered; // questions of this sign-in
	bool mIsAwaitingKeyRing = false;
	Handler<> OnDownloadFinish;
	bool mFinish = false;

	DESCRIBED(UIDownLoad, Component)
};
