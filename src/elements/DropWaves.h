#pragma once

#include "engine/Component.h"

// Now and then some drops drift over the home map (see Drops.h): of water, at least one of them with elements for a
// video, and of energy while the week offers that. Players have to be at level 6.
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
