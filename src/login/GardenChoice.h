#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Record.h"

#include <string>
#include <vector>

struct EventArgs_BindAccountInfo;
enum class enClickType;

namespace GSProto {
struct CMD_RS_AUTH_SC;
}

// Makes sure that the server opens the player's own garden at a sign-in, linked or not. A server that has lost its file
// answers with a new account, and so does one with an old file, which lacks the latest account. Then the sign-in stops,
// the game finds out which of the player's gardens the server knows, and asks him. Once a run, the game also looks for
// a garden that he had to leave, and offers it if the server knows it again.
class GardenChoice : public QVMonoSignleton<GardenChoice> {
public:
	// Called when the server has accepted a sign-in. Returns true when it can continue at once. Returns false when this
	// is not the player's garden, and he has to be asked first, or when an earlier question has just become needless.
	// If the sign-in continues with this answer after all, LoginManager::GoOn is called.
	bool IsRightGarden(const RecordRef<GSProto::CMD_RS_AUTH_SC> &answer);
	// Called when another sign-in begins: drops the last answer.
	void ForgetAnswer();
	// Returns whether the sign-in waits until the garden is found or chosen. No other box should open meanwhile.
	bool IsAsking() const { return bool(mAnswer); }

protected:
	void OnCreated() override;

private:
	void HandleSignIn();
	void HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event);
	void OfferFormer();
	void OnFormerChoice(enClickType button);

	bool IsElsewhere(const GSProto::CMD_RS_AUTH_SC &answer) const;
	void AskForNext();
	void Ask(int text, int right);
	void OnChoice(enClickType button);

	// Set while the server does not know the player's garden:
	RecordRef<GSProto::CMD_RS_AUTH_SC> mAnswer; // the answer with the account that the server offers instead
	std::vector<std::string> mOthers; // the player's other accounts about which the server has not been asked yet
	std::string mKnown;               // the account that the server knows

	std::string mAskedForFormer; // the former garden about which the server was asked last in this run
	bool mIsAskingForFormer = false;

	DESCRIBED(GardenChoice, Component)
};
