#pragma once

#include <cstdint>
#include <vector>

// Which elements the player has ever found, and for which of them an award still waits. This belongs to the player, not
// to a map. All elements of one kind are one, whatever their count.
class FoundElements {
public:
	static FoundElements &GetInstance();

	bool IsFound(int element) const { return Has(mFound, element); }
	bool HasAward(int element) const { return Has(mAwards, element); }
	// Only what the tables count as a discovery can be locked, and have an award.
	static bool IsElementLocked(int element);
	static bool CanGetElementAward(int element);
	// True when this is new.
	bool Find(int element) { return Set(mFound, element, true); }
	bool SetAward(int element, bool isWaiting) { return Set(mAwards, element, isWaiting); }

	// From the server, a bit for each element. Nothing may be saved before that. What has been found meanwhile stays
	// found. Awards are only loaded once; from then on the game keeps them.
	void Load(const std::vector<std::uint32_t> &found, const std::vector<std::uint32_t> &awards);
	// The player may have taken awards on another device, so they are loaded once more.
	void ForgetAwards();
	bool IsLoaded() const { return mIsLoaded; }
	const std::vector<std::uint32_t> &Found() const { return mFound; }
	const std::vector<std::uint32_t> &Awards() const { return mAwards; }

private:
	using Bits = std::vector<std::uint32_t>;
	static bool Has(const Bits &bits, int element);
	static bool Set(Bits &bits, int element, bool isSet);

	Bits mFound;
	Bits mAwards;
	bool mIsLoaded = false;
};
