#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Secrets of the player, such as the sign-in token. They are kept on the desktop's key ring and nowhere else, and never
// logged. Where there is no key ring they last until the game ends, and the player signs in again.
//
// The key ring may be slow or may not answer at all: a read waits for it for a moment once, a change never does.
class ProtectedStore {
public:
	// Empty when there is none.
	static std::string Get(std::string_view key);
	// What the key ring itself has by now: empty when it holds no such secret, none when it cannot be asked. Whoever
	// makes a new secret in place of a missing one asks here, before and after. Waits as long as Get does, each time.
	static std::optional<std::string> InKeyRing(std::string_view key);
	static void Set(std::string_view key, std::string_view secret);
	static void Delete(std::string_view key);

	// Where secrets are kept. The calls come one at a time on a thread of their own, may take long, and throw when they
	// fail.
	class KeyRing {
	public:
		virtual ~KeyRing() = default;
		virtual std::optional<std::string> Find(const std::string &key) = 0;
		virtual void Keep(const std::string &key, const std::string &secret) = 0;
		virtual void Remove(const std::string &key) = 0;
		// From another thread: ends the call that is running and all later ones.
		virtual void Cancel() {}
	};

	// Called at the start of the program, with the longest time that one call may hold up the game. Until then secrets
	// live in memory, which is what tests want.
	static void Open(std::shared_ptr<KeyRing> keyRing, float longestWait = 2);
	// Gives changes that are on their way the same time to arrive. Then the store is empty.
	static void Close();
};

std::shared_ptr<ProtectedStore::KeyRing> DesktopKeyRing();
