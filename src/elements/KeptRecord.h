#pragma once

#include "board/TileMapEditorManager.h"
#include "engine/Math.h"
#include "engine/Record.h"
#include "garden/PlayerMap.h"

// What the open map keeps of a worker or a bubble, in the hands of the creature that shows it. It is free to read. Only
// Change lets one write, and that is saved.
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
	// Where it is now. As it moves all the time, this leaves with the next change.
	void Follow(Vec3 place)
	{
		mRecord->fPosX = place.x;
		mRecord->fPosZ = place.z;
	}

private:
	RecordRef<T> mRecord;
};
