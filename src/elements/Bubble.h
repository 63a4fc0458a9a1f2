#pragma once

#include "board/ActorAI.h"
#include "engine/Record.h"

namespace GSProto {
struct stBubble;
}

// A creature that comes back with the map: it shows one of the map's records, which is what is saved. It floats until
// it is tapped; the player may drag it out of the way.
class Bubble : public ActorAI {
public:
	virtual void Init(const RecordRef<GSProto::stBubble> &record);
	const RecordRef<GSProto::stBubble> &Record() const { return mRecord; }
	void SetOnDrag(bool isOnDrag) override;

	// For its tree.
	void SaveBubble();
	bool CheckMapSpace();
	virtual void ReleaseBubble() {}

protected:
	// For good, with a burst. Whatever was in it has been given.
	void Burst();

	RecordRef<GSProto::stBubble> mRecord;

	DESCRIBED(Bubble, ActorAI)
};
