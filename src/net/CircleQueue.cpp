#include "net/CircleQueue.h"

#include "engine/Log.h"

#include <algorithm>
#include <string>

CircleQueue::CircleQueue(int capacity)
	: mDataArray(std::make_unique_for_overwrite<char[]>(capacity)), mCapacity(capacity)
{
}

bool CircleQueue::PushData(std::string_view source)
{
	if (source.size() >= std::size_t(GetFreeSize())) {
		LogError("Push Fail|" + std::to_string(source.size()));
		return false;
	}
	std::string_view first = source.substr(0, mCapacity - mWritePos);
	std::ranges::copy(first, &mDataArray[mWritePos]);
	std::ranges::copy(source.substr(first.size()), &mDataArray[0]);
	mWritePos = (mWritePos + int(source.size())) % mCapacity;
	return true;
}

bool CircleQueue::PeekData(char *target, int &count) const
{
	if (count < 0) {
		LogError("Invalid Size|" + std::to_string(count));
		return false;
	}
	count = std::min(count, GetDataSize());
	if (!target)
		return true;
	int first = std::min(count, mCapacity - mReadPos);
	target = std::copy_n(&mDataArray[mReadPos], first, target);
	std::copy_n(&mDataArray[0], count - first, target);
	return true;
}

bool CircleQueue::PopData(char *target, int &count)
{
	if (!PeekData(target, count))
		return false;
	mReadPos = (mReadPos + count) % mCapacity;
	return true;
}

void CircleQueue::Clear()
{
	mReadPos = mWritePos = 0;
}

int CircleQueue::GetDataSize() const
{
	int size = mWritePos - mReadPos;
	return size < 0 ? size + mCapacity : size;
}

int CircleQueue::GetFreeSize() const
{
	return mCapacity - GetDataSize();
}

std::string_view CircleQueue::GetFirstRun() const
{
	return {&mDataArray[mReadPos], std::size_t(std::min(GetDataSize(), mCapacity - mReadPos))};
}
