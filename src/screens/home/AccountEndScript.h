#pragma once

#include "records/gs_message.h"
#include "windows/FenroUI.h"

// The common part of the windows about privacy: opening web pages, and deleting the player's account. It is deleted
// when the server says so; then this device forgets it as well, and the next start begins as a new guest.
class AccountEndScript : public FenroUI {
public:
	void CloseUI() override;

protected:
	void OnDestroyed() override;

	void AskForTheEnd();
	// Called when the server has answered; `hasEnded` is false when it refuses.
	virtual void OnAccountEnd(bool hasEnded) { (void)hasEnded; }

	// Opens the page whose link was touched in the label.
	void OnUrlClick(const Ref<Object> &label);
	// Opens an address, with the player's language added to it.
	static void OpenPage(const std::string &address);

private:
	void OnReceive(const GSProto::SCMessage &message);
	void GiveUp();
	void End(bool hasEnded);

	DESCRIBED(AccountEndScript, FenroUI)
};
