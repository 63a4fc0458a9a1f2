#pragma once

#include <memory>
#include <string_view>

// A ring of bytes between two that work at their own pace: the socket and the frame loop. It never grows, and takes
// what is put in whole or not at all, so a frame is never cut. One byte always stays free. It has no lock: threads that
// share one have to lock it themselves.
class CircleQueue {
public:
	explicit CircleQueue(int capacity);

	// False, with a line in the log, when the bytes do not fit.
	bool PushData(std::string_view source);
	// Copies the oldest bytes out, at most `count`, and sets `count` to how many these are. Without a target it only
	// counts them. False for a negative count.
	bool PeekData(char *target, int &count) const;
	// The same, and the bytes are gone from the ring.
	bool PopData(char *target, int &count);
	void Clear();

	int GetDataSize() const;
	// The free bytes, including the one that always stays free.
	int GetFreeSize() const;
	int GetSpace() const { return mCapacity; }
	// The oldest bytes as they lie in the ring, up to its physical end: what can be sent without a copy.
	std::string_view GetFirstRun() const;

private:
	std::unique_ptr<char[]> mDataArray;
	int mCapacity;
	int mReadPos = 0;
	int mWritePos = 0;
};
