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

// The first scene, from the start of the program to the board: it reads the start-up document, tells the player when
// the game is closed or too old, has data and tables loaded, and signs the player in. Every return to the start leads
// through it as well.
class UILogo : public QVMonoSignleton<UILogo> {
public:
	// Shows who is signing in. Only the beginning of the id: whoever knows all of it can open a guest's account.
	void ShowAccount(const std::string &strUUID);
	void ShowLoginForm();
	// The server has answered this question on the way to the board.
	void WaitLonger(int command);
	// The player has to answer a question on the way to the board (true), or has done so (false).
	void WaitForPlayer(bool isOn);
	// When the player has to update: asks whether to leave the game instead. False when there is no such notice.
	bool AskToLeave();
	// The bosses of this level can be fought again at once.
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

	// What may end the start. The text says why, the button what can be done.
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

	Ref<UIDownLoad> mUIDownLoad; // filled in by the template
	AudioClip mLogoAudio;

	std::string mHttpUrl; // where the next try asks for the document
	std::string mDownloadAppUrl;
	bool mHasDocument = false;
	std::optional<HeldTasks> mHeldTasks; // news about the garden waits until the garden is shown

	DESCRIBED(UILogo, Component)
};
