#pragma once

#include "net/CircleQueue.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

// Separates the messages on the connection, in both directions. A frame begins with its length in two bytes, the high
// byte first; the length includes these two bytes. The body follows, which is one message.

inline constexpr int LongestFrame = 32767;

// Writes the length of a frame into its first two bytes, which must be left free for it. Returns false when the frame
// is too long.
bool CloseFrame(std::string &frame);

// Splits the stream of bytes into frames, in whatever portions the bytes arrive.
class FrameReader {
public:
	// Adds bytes that have arrived. Take out all frames after each push; then there is always room for the next 100
	// KiB.
	void Push(std::string_view bytes);
	// Returns the body of the next whole frame, valid until the next call; nothing when more bytes are needed. Throws a
	// FormatError for an impossible length; the next call continues with the bytes after it, whatever they are.
	std::optional<std::string_view> Next();
	void Clear();

private:
	CircleQueue mCacheQueue{600 << 10};
	std::array<char, LongestFrame> mCacheBytes;
};
