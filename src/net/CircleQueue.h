#pragma once

#include <memory>
#include <string_view>

// A ring buffer of bytes between the socket and the frame loop, which work at their own pace. It never grows. PushData
// adds all of its bytes or none, so a frame is never cut. One byte always stays free. It has no lock: threads that
// share a ring have to lock it themselves.
class CircleQueue {
public:
	explicit CircleQueue(int capacity);

	// Adds bytes. Returns false, and logs an error, when they do not fit.
	bool PushData(std::string_view source);
	// Copies the oldest bytes, at most `count`, and sets `count` to their number. Without a target it only counts them.
	// Returns false for a negative count.
	bool PeekData(char *target, int &count) const;
	// Does the same, and removes the bytes from the ring.
	bool PopData(char *target, int &count);
	void Clear();

	int GetDataSize() const;
	// Returns the number of free bytes, including the one that always stays free.
	int GetFreeSize() const;
	int GetSpace() const { return mCapacity; }
	// Returns the oldest bytes up to the physical end of the ring: what can be sent without a copy.
	std::string_view GetFirstRun() const;

private:
	std::unique_ptr<char[]> mDataArray;
	int mCapacity;
	int mReadPos = 0;
	int mWritePos = 0;
};
