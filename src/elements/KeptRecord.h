#pragma once

#include "board/TileMapEditorManager.h"
#include "engine/Math.h"
#include "engine/Record.h"
#include "garden/PlayerMap.h"

// The open map's record of a worker or a bubble, for the creature that shows it. Anybody may read it. To write it, use
// Change, which also has it saved.
template <class T, int Kind>
class KeptRecord {
public:
	KeptRecord() = default;
	KeptRecord(const RecordRef<T> &record) : mRecord(record) {}

	const T *operator->() const { return &*mRecord; }
	bool operator==(const RecordRef<T> &other) const { return mRecord == other; }

	T &Change() const
	{
		TileMapEditorManager::instance->GetMap()->Change(Kind);
		return *mRecord;
	}
	// Notes where the creature is now. It moves all the time, so this is only saved along with the next change.
	void Follow(Vec3 place)
	{
		mRecord->fPosX = place.x;
		mRecord->fPosZ = place.z;
	}

private:
	RecordRef<T> mRecord;
};
