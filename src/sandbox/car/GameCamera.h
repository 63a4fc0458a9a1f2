#pragma once

#include "engine/Camera.h"
#include "engine/Object.h"

// A camera that follows the player's car, the object Phy_Player_1, from above. It looks ahead of the car, and shows
// more ground the faster the car goes.
class GameCamera : public Component {
public:
	void Active();
	void OpenBlur() { blurStart = true; }
	void CloseBlur() { blurStart = false; }
	void Reset() { myCamera->orthographicSize = 18; }
	void SetMinSize(float size) { minSize = size; }
	void SetPosition(Vec3 place) { GetObject().SetPosition(place); }

protected:
	void OnCreated() override { Active(); }
	void OnFixedStep() override;

private:
	void FindPlayer();
	void FollowPlayer();
	Vec3 KeepInSight(Vec3 place) const;
	void CalculateSpeed();

	Ref<Camera> myCamera;
	bool oldEffect = false; // whether the camera stays right over the car
	float followSpeed = 1;
	float minSize = 18, maxSize = 36;
	bool blurStart = false;
	Ref<Object> player;
	Vec3 oldPosition{0};
	int kmh = 0;

	DESCRIBED(GameCamera, Component)
};
