#pragma once

#include "engine/Handler.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Secrets of the player, such as the sign-in token. They are kept on the desktop's key ring and nowhere else, and never
// logged. Games that save in different folders still share this key ring. Where there is none, secrets last until the
// game ends.
//
// A key ring may be slow, or locked until the player gives his password, so nobody waits for it: answers come on the
// main thread, in a later frame, be it after minutes.
class ProtectedStore {
public:
	// The callback that gets a secret: std::nullopt when the key ring cannot be used or stays locked, an empty text
	// when the key ring holds no such secret.
	using Answer = Handler<const std::optional<std::string> &>;

	// Reads a secret. The desktop may ask the player to unlock the key ring, unless isQuiet is set or he has just
	// refused.
	static void Get(std::string_view key, Answer answer, bool isQuiet = false);
	// Reads a secret, but sets it to `fresh` first when it is missing. The answer is what the key ring holds after
	// that.
	static void GetOrMake(std::string_view key, std::string_view fresh, Answer answer);
	static void Set(std::string_view key, std::string_view secret);
	static void Delete(std::string_view key);

	// The place where secrets are kept. Its functions are called one at a time on a thread of their own, may take long,
	// and throw when they fail.
	class KeyRing {
	public:
		virtual ~KeyRing() = default;
		// Returns an empty text when there is no such secret. Throws when the key ring is locked and stays so.
		virtual std::string Find(const std::string &key, bool isQuiet) = 0;
		virtual void Keep(const std::string &key, const std::string &secret) = 0;
		virtual void Remove(const std::string &key) = 0;
		// Ends the call that is running and all later ones. Called from another thread.
		virtual void Cancel() {}
	};

	// Keeps secrets on this key ring. Called at the start of the program; until then secrets live in memory, which is
	// what tests want.
	static void Open(std::shared_ptr<KeyRing> keyRing);
	// Gives the key ring some seconds to take the pending changes, then empties the store. Questions that are still
	// open get no answer any more.
	static void Close(float longestWait = 2);
};

std::shared_ptr<ProtectedStore::KeyRing> DesktopKeyRing();
