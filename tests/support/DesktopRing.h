#pragma once

#include "engine/ProtectedStore.h"

#include <map>
#include <mutex>
#include <stdexcept>

// The key ring of a desktop, which outlasts the game and is the same for all of its folders.
//
//     const auto ring = std::make_shared<DesktopRing>();
//     ring->Lock(true);
//     ProtectedStore::Open(ring);
class DesktopRing : public ProtectedStore::KeyRing {
public:
	// While the ring is locked, Find and Keep throw, as if nobody typed its password.
	void Lock(bool isLocked)
	{
		std::lock_guard lock(mMutex);
		mIsLocked = isLocked;
	}
	void Empty()
	{
		std::lock_guard lock(mMutex);
		mSecrets.clear();
	}

	std::string Find(const std::string &key, bool) override
	{
		std::lock_guard lock(mMutex);
		Check();
		const auto place = mSecrets.find(key);
		return place == mSecrets.end() ? "" : place->second;
	}
	void Keep(const std::string &key, const std::string &secret) override
	{
		std::lock_guard lock(mMutex);
		Check();
		mSecrets[key] = secret;
	}
	void Remove(const std::string &key) override
	{
		std::lock_guard lock(mMutex);
		mSecrets.erase(key);
	}

private:
	void Check() const
	{
		if (mIsLocked)
			throw std::runtime_error("locked");
	}

	std::mutex mMutex;
	std::map<std::string, std::string> mSecrets;
	bool mIsLocked = false;
};
