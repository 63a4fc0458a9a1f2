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

// Sees to it that players come to their own garden, linked or not. A server that does not know an account any more
// answers with a new one, and so does one whose file was moved and has come back. Then the game stops, finds out which
// of the player's gardens are known there, and asks. What he had before is offered again as soon as it is back.
class GardenChoice : public QVMonoSignleton<GardenChoice> {
public:
	// The server lets the player in. False when he comes to another garden than his, and has to be asked first, or when
	// a question has just settled itself; LoginManager hears of it when he goes on there.
	bool IsRightGarden(const RecordRef<GSProto::CMD_RS_AUTH_SC> &answer);
	// Another sign-in begins, and will be answered anew.
	void ForgetAnswer();
	// While the question stands, nothing else is to speak.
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
	RecordRef<GSProto::CMD_RS_AUTH_SC> mAnswer; // what it offers instead
	std::vector<std::string> mOthers;           // of the player, which the server has not been asked about
	std::string mKnown;                         // the one that it knows

	bool mHasAskedForFormer = false; // in this run
	bool mIsAskingForFormer = false;

	DESCRIBED(GardenChoice, Component)
};
