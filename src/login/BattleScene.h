#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"

#include <string>

class Camera;

// Opens a battle of the older modes. The board does not lead there.

// A component of the battle's scene that creates the player's figure.
class PlayerCreateHelper : public Component {
public:
	void CreatePlayer();

	DESCRIBED(PlayerCreateHelper, Component)
};

namespace battleScene {
// Loads the battle's ground in addition to the current scene, then its screens.
Routine LoadSceneAsync(Component &owner, std::string loadSceneName);
// Returns the template of a hero's figure; null when there is none. Enemies in the modes against the computer look
// different.
Ref<Object> GetTank(int iTankID, int iSkinID, bool bIsFirend);
// Turns an upright figure by 45 degrees, since the battle's ground is rotated by that angle.
void AdjustBattleTraRotation(Object &figure);
// Moves a camera as high above the ground as needed to see a battle with this field of view.
void SetCameraPerspective(Camera &camera, float fieldOfView);
}
