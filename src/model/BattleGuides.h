#pragma once

// The tutorials of the older battle modes, by number.
struct BattleGuides {
	// Returns whether a tutorial is done, or not due yet.
	static bool GetGuideOpen(int kind);
	static void SetGuideOpen(int kind);
};
