#pragma once

#include "engine/Handler.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Secrets of the player, such as the sign-in token. They are kept on the desktop's key ring and nowhere else, and never
// logged. The key ring is one for all folders in which the game is played. Where there is none, secrets last until the
// game ends.
//
// A key ring may be slow, or locked until the player gives his password, so nobody waits for it: answers come on the
// main thread, in a later frame, be it after minutes.
class ProtectedStore {
public:
	// None when the key ring cannot be used or stays locked, empty when it holds no such secret.
	using Answer = Handler<const std::optional<std::string> &>;

	// The desktop may ask the player to unlock its key ring for it, unless this happens quietly, or he has just
	// refused.
	static void Get(std::string_view key, Answer answer, bool isQuiet = false);
	// The same, but a missing secret is set to `fresh`. The answer is what the key ring holds after that.
	static void GetOrMake(std::string_view key, std::string_view fresh, Answer answer);
	static void Set(std::string_view key, std::string_view secret);
	static void Delete(std::string_view key);

	// Where secrets are kept. The calls come one at a time on a thread of their own, may take long, and throw when they
	// fail.
	class KeyRing {
	public:
		virtual ~KeyRing() = default;
		// Empty when there is none. Throws when it is locked and stays so.
		virtual std::string Find(const std::string &key, bool isQuiet) = 0;
		virtual void Keep(const std::string &key, const std::string &secret) = 0;
		virtual void Remove(const std::string &key) = 0;
		// From another thread: ends the call that is running and all later ones.
		virtual void Cancel() {}
	};

	// Called at the start of the program. Until then secrets live in memory, which is what tests want.
	static void Open(std::shared_ptr<KeyRing> keyRing);
	// Gives changes that are on their way some seconds to arrive; questions get no answer any more. Then the store is
	// empty.
	static void Close(float longestWait = 2);
};

std::shared_ptr<ProtectedStore::KeyRing> DesktopKeyRing();
