#pragma once

// The guides of the older battle modes, each by its number.
struct BattleGuides {
	// Whether a guide is done, or not yet due.
	static bool GetGuideOpen(int kind);
	static void SetGuideOpen(int kind);
};
