#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"

#include <string_view>

// Short messages that rise over the board and fade. Without a screen over the board nothing is shown.
class JumpNumManager : public QVMonoSignleton<JumpNumManager> {
public:
	// Shows how many of an item were gathered, at a place of the screens. Item 0 has no picture. Times are seconds.
	void PlayFenroHarvestTip(Vec3 position, int count, int itemID, float delay, float duration);
	// Praises a combine of five elements, at a place of the board.
	void PlaySuperFenroTip(Vec3 boardPosition, float delay, float duration);

private:
	static Ref<Object> AddTip(std::string_view templateName, Vec3 position);

	DESCRIBED(JumpNumManager, Component)
};
