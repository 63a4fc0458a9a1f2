#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/AudioClip.h"
#include "engine/Routine.h"
#include "ui/MessageBoxData.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <string>

class UIDownLoad;
struct LoginJosnData;

// The first scene, from the start of the program to the board. It fetches the start-up document, tells the player when
// the game is closed or too old, has data and tables loaded, and signs the player in. Every return to the start opens
// it again.
class UILogo : public QVMonoSignleton<UILogo> {
public:
	// Shows the account that is signing in. Shows only the beginning of its id: whoever knows all of it can open a
	// guest's account.
	void ShowAccount(const std::string &strUUID);
	void ShowLoginForm();
	// Called when the server has answered a step of the sign-in, see UIDownLoad.
	void WaitLonger(int command);
	// Called when the player has to answer a question during the sign-in (true), or has done so (false).
	void WaitForPlayer(bool isOn);
	// Replaces the message that the player has to update by the question whether to quit, and the question by the
	// message. Returns false when neither is open.
	bool AskToLeave();
	// Ends the waiting time before a boss can be fought again.
	static void SetPveBossCDTime(int id);

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFocus(bool hasFocus) override;
	void OnDestroyed() override;

private:
	// The start-up document.
	void logoInit();
	void TryAgainAndAgain();
	void GotoDownLoading();
	Routine GetSend(std::string url);
	void Accept(const LoginJosnData &document);

	// Messages that stop the start. The text names the reason, the button what the player can do.
	void Tell(int text, int button, OnEventCallBack callback);
	void TellLowVersion();
	void badNetTip();
	bool IsBadNetTipOpen();
	void HandleServerBusyMessageBoxCallback(enClickType button);
	void HandleNotReachableMessageBoxCallback(enClickType button);
	void HandleLowVersionMessageBoxCallback(enClickType button);
	void HandleLeaving(enClickType button);

	void HandleDownLoadFinishEvent();
	void processLogin();
	void HandleSegmentEvent();

	// Filled in by the template.
	Ref<UIDownLoad> mUIDownLoad;
	AudioClip mLogoAudio;

	std::string mHttpUrl; // where the next try requests the start-up document
	std::string mDownloadAppUrl;
	bool mHasDocument = false;
	std::optional<HeldTasks> mHeldTasks; // no window opens by itself while the logo shows

	DESCRIBED(UILogo, Component)
};
