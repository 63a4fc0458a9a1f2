#pragma once

#include "core/QVMonoSignleton.h"

#include <string>
#include <string_view>
#include <vector>

namespace GSProto {
struct SCMessage;
}

// What the player pays for an order: the diamonds for what is missing, then the materials, and the building begins; or
// diamonds, and it is ready at once. Each is noted on this device until the server has the board with what came of it.
// When the connection breaks or the game ends before that, it goes on from the note, and the server knows by the key
// what it has taken already. So nothing is paid twice, and nothing for nothing.
class OrderPayment : public QVMonoSignleton<OrderPayment> {
public:
	// The materials are a list of awards (see AwardList.h).
	static void Start(int order, int diamonds, std::string_view materials);
	static void SpeedUp(int order, int diamonds);
	// Those that are under way, or that the server has not heard the end of.
	int Count() const { return int(mNotes.size()); }

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	struct Note {
		int key = 0;
		int order = 0;
		bool isSpeedUp = false;
		int diamonds = 0;
		std::string materials;

		bool isFromBefore = false; // the connection has been a new one since
		bool isAsked = false;
		bool hasDiamonds = false; // the server has taken them
		bool isDone = false;      // the board shows what came of it
	};

	static void Begin(const Note &note);
	void Read();
	void Write() const;
	void OnReceive(const GSProto::SCMessage &message);
	void GoOn(Note &note);
	void OnAnswer(int key, bool isTaken, bool isDiamonds);
	void Finish(Note &note);

	std::vector<Note> mNotes;

	DESCRIBED(OrderPayment, Component)
};
