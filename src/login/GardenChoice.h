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

// Sees to it that players come to their own garden, linked or not. A server answers with a new account when its file
// was moved, and also when the old file has come back, which lacks the latest account. Then the sign-in stops, the game
// finds out which of the player's gardens are known there, and asks him. Once a run, the game also asks for a garden
// that he had to leave, and offers it if it is back.
class GardenChoice : public QVMonoSignleton<GardenChoice> {
public:
	// The server lets the player in. True when he can go on at once. False when this is not his garden, and he has to
	// be asked first, or when an earlier question has just become needless. If he goes on with this answer after all,
	// LoginManager::GoOn is called.
	bool IsRightGarden(const RecordRef<GSProto::CMD_RS_AUTH_SC> &answer);
	// Another sign-in begins: the last answer does not count any more.
	void ForgetAnswer();
	// Whether the player is being asked. No other box should open meanwhile.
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

	// A garden that the server does not know.
	RecordRef<GSProto::CMD_RS_AUTH_SC> mAnswer; // the new account that it offers instead
	std::vector<std::string> mOthers; // of the player's accounts, those that the server has not been asked about yet
	std::string mKnown;               // the one that the server knows

	bool mHasAskedForFormer = false; // in this run
	bool mIsAskingForFormer = false;

	DESCRIBED(GardenChoice, Component)
};
