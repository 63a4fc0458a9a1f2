#pragma once

#include "net/CircleQueue.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

// How messages are separated on the connection, in both directions. A frame begins with its length in two bytes, the
// high byte first; the length includes these two bytes. The body follows, which is one message.

inline constexpr int LongestFrame = 32767;

// Makes a frame of `frame`, whose first two bytes were left free for the length. False when it is too long.
bool CloseFrame(std::string &frame);

// Puts the frames back together from bytes that arrive in any portions.
class FrameReader {
public:
	// Take out all frames after each push; then there is always room for the next 100 KiB.
	void Push(std::string_view bytes);
	// The body of the next whole frame, valid until the next call; none when more bytes are needed. An impossible
	// length throws a FormatError; the next call goes on with the bytes after it, whatever they are.
	std::optional<std::string_view> Next();
	void Clear();

private:
	CircleQueue mCacheQueue{600 << 10};
	std::array<char, LongestFrame> mCacheBytes;
};
