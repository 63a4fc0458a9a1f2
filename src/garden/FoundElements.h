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
	// Marks an element as found. Returns false when it was found before.
	bool Find(int element) { return Set(mFound, element, true); }
	// Sets whether an award for the element is waiting. Returns false when that changes nothing.
	bool SetAward(int element, bool isWaiting) { return Set(mAwards, element, isWaiting); }

	// Loads the lists of the server, which have a bit for each element. Nothing may be saved before that. Elements that
	// the player has found meanwhile stay found. Awards are only loaded the first time; from then on the game keeps
	// them.
	void Load(const std::vector<std::uint32_t> &found, const std::vector<std::uint32_t> &awards);
	// Lets the next Load replace the awards, because the player may have taken some on another device.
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
