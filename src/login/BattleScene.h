#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"

#include <string>

class Camera;

// The way into a battle of the older modes. The board does not lead there.

// Stands in the battle's scene and makes the player's figure there.
class PlayerCreateHelper : public Component {
public:
	void CreatePlayer();

	DESCRIBED(PlayerCreateHelper, Component)
};

namespace battleScene {
// Loads the battle's ground on top of what is there, then its screens.
Routine LoadSceneAsync(Component &owner, std::string loadSceneName);
// The template of a hero's figure, or none. Enemies of the modes against the computer look different.
Ref<Object> GetTank(int iTankID, int iSkinID, bool bIsFirend);
// The battle's ground lies askew: what stands upright on it is turned by 45 degrees.
void AdjustBattleTraRotation(Object &figure);
// Lifts a camera as high over the ground as it has to be, with this field of view, to see a battle.
void SetCameraPerspective(Camera &camera, float fieldOfView);
}
