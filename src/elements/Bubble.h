#pragma once

#include "board/ActorAI.h"
#include "elements/KeptRecord.h"
#include "records/gs_board.h"

// A creature that is saved with the map: it shows one of the map's records, and the record is what is saved. Most kinds
// float until they are tapped. The player can drag them out of the way.
class Bubble : public ActorAI {
public:
	using Record = KeptRecord<GSProto::stBubble, SaveMapFlags::Bubble>;
	virtual void Init(const Record &record);
	const Record &GetRecord() const { return mRecord; }
	void SetOnDrag(bool isOnDrag) override;

	// Called by the behaviour tree.
	void SaveBubble();
	bool CheckMapSpace();
	virtual void ReleaseBubble() {}

protected:
	// Removes the bubble for good. What was in it must have been given before.
	void Burst();

	Record mRecord;

	DESCRIBED(Bubble, ActorAI)
};
