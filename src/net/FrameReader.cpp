#include "net/FrameReader.h"

#include "engine/FormatError.h"

#include <cstdint>

bool CloseFrame(std::string &frame)
{
	if (frame.size() > LongestFrame)
		return false;
	frame[0] = char(frame.size() >> 8);
	frame[1] = char(frame.size());
	return true;
}

void FrameReader::Push(std::string_view bytes)
{
	mCacheQueue.PushData(bytes);
}

std::optional<std::string_view> FrameReader::Next()
{
	if (mCacheQueue.GetDataSize() <= 2)
		return {};
	int count = 2;
	mCacheQueue.PeekData(mCacheBytes.data(), count);
	int length = std::int16_t(std::uint8_t(mCacheBytes[0]) << 8 | std::uint8_t(mCacheBytes[1]));
	if (mCacheQueue.GetDataSize() < length)
		return {};

	mCacheQueue.PopData(nullptr, count);
	count = length - 2;
	if (!mCacheQueue.PopData(mCacheBytes.data(), count))
		throw FormatError("Invalid Parse Pkg|" + std::to_string(length - 2) + "|" + std::to_string(length));
	return std::string_view(mCacheBytes.data(), count);
}

void FrameReader::Clear()
{
	mCacheQueue.Clear();
}
