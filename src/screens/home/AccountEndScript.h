#pragma once

#include "records/gs_message.h"
#include "windows/FenroUI.h"

// What the windows about privacy have in common: pages of the web, and the end of the player's account. It ends when
// the server says so; then this device forgets it as well, and the next start is that of a new guest.
class AccountEndScript : public FenroUI {
public:
	void CloseUI() override;

protected:
	void OnDestroyed() override;

	void AskForTheEnd();
	// The server has answered: false when it refuses.
	virtual void OnAccountEnd(bool hasEnded) { (void)hasEnded; }

	// What a label says is the address of a page.
	void OnUrlClick(const Ref<Object> &label);
	// With the player's language, which the page is to have.
	static void OpenPage(const std::string &address);

private:
	void OnReceive(const GSProto::SCMessage &message);
	void GiveUp();
	void End(bool hasEnded);

	DESCRIBED(AccountEndScript, FenroUI)
};
