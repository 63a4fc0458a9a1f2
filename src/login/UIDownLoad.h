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

// The first screen: shows the progress of loading the game's data and a tip, and then signs the player in. The form
// with zones and buttons appears only when the sign-in fails or takes too long.
class UIDownLoad : public Component {
public:
	// Opens all of the game's data, then calls back once.
	void StartDecompression(Handler<> callback);
	void DoDownloadFinish() { OnDownloadFinish(); }
	void EndDownLoad() { OnDownloadFinish = {}; }
	// Returns whether all data is loaded.
	bool getDownloadFinishState() const { return mFinish; }
	void SetSlider(bool show);

	// Signs in with the last account.
	void ShowLoginButtons();
	// Shows the form at once. Called when the sign-in was refused.
	void EndLogin();
	// Restarts the waiting time. Called when the server has answered a step of the sign-in. A second answer to the same
	// command, after a lost connection, does not count as progress.
	void WaitLonger(int command);
	// Stops the waiting time while the player has a question to answer, and restarts it afterwards.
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

	// Sign in to a linked garden. Only a secret in the desktop's key ring can prove that it is the player's, and the
	// key ring may still be locked.
	void SignInByLink();
	void AskKeyRingAgain();
	void OnToken(const std::optional<std::string> &token);
	void TellKeyRing();

	// Signs in with an account at another company. For a guest, all arguments are empty.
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
	Ref<Label> mContent; // shows the tip, or why the sign-in takes long
	Ref<Label> mTitle;   // the text on the bar
	Ref<ProgressBar> mSlider;
	Ref<Object> mNameCh;   // the game's name, for most builds
	Ref<Object> mNameNoCh; // the game's name, for builds of the two large shops
	Ref<QVZoneList> mZoneList;
	Ref<Object> mLoginForm;
	Ref<Object> mNetObj; // shown while a sign-in is under way

	std::set<int> mAnswered; // the commands that were answered in this sign-in
	bool mIsAwaitingKeyRing = false;
	Handler<> OnDownloadFinish;
	bool mFinish = false;

	DESCRIBED(UIDownLoad, Component)
};
