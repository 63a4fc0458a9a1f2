#pragma once

#include "engine/Component.h"

// Creates the drops that drift over the home map now and then, for players from level 6 on (see Drops.h). They are
// drops of water, the first of which offers elements for a video if there is one to watch; and drops of energy while
// the special activity of the week brings them (SpecialActivity.h).
class DropWaves : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	void GenerateWaterDrop();
	void GenerateEnergyDrop();
	void CreateAdWaterDrop();
	void CreateWaterDrop();
	void CreateEnergyDrop();

	float m_GenerateWaterDropTimer = 0; // seconds to the next wave
	int m_mGenerateWaterDropCount = 0;

	DESCRIBED(DropWaves, Component)
};
