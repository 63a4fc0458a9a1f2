#pragma once

#include "elements/ActorAI.h"
#include "engine/Record.h"

namespace GSProto {
struct stBubble;
}

// A bubble with elements that have no place on the board yet. A tap lets out as many as there is room for; the player
// may drag it out of the way. What it holds stands in the map's record, which is what is saved.
class ElementBubble : public ActorAI {
public:
	void Init(const RecordRef<GSProto::stBubble> &record);
	const RecordRef<GSProto::stBubble> &Record() const { return mRecord; }
	void AddBlocks(int element, int count);
	void SetOnDrag(bool isOnDrag) override;

	// For its tree.
	void SaveBubble();
	bool CheckMapSpace();
	void ReleaseBubble();

protected:
	void OnFrame() override;

private:
	void RefreshBlocksInBubble();

	RecordRef<GSProto::stBubble> mRecord;
	std::size_t mShownCount = 0; // so many it held when its pictures were made

	DESCRIBED(ElementBubble, ActorAI)
};
