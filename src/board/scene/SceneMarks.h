#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Renderer.h"

#include <string>

// Small things that the template of a battle's map may carry: marks for places, grass to hide in, a further scene.

class ScenePlayerStart : public Component {
	int ID = 0;
	DESCRIBED(ScenePlayerStart, Component)
};
class SceneRefreshPoint : public Component {
	DESCRIBED(SceneRefreshPoint, Component)
};
class SceneGuideActor : public Component {
	DESCRIBED(SceneGuideActor, Component)
};
class SceneGuideRobot : public Component {
	DESCRIBED(SceneGuideRobot, Component)
};

// Grass that becomes transparent while somebody hides in it. A figure that hides calls Hide in each frame. On a board
// there are no such figures, and this component is disabled.
class SceneGrassID : public Component {
public:
	void Show() { mbIsHide = false; }
	void Hide() { mbIsHide = true; }

protected:
	void OnStart() override;
	void OnFrame() override { mbIsHide = false; }
	void OnLate() override;

private:
	int iSceneGrassID = 0;
	Ref<Renderer> mGrass;
	Color mColor{0.8f, 0.8f, 0.8f, 0.6f};
	bool mbIsHide = false;
	bool mbIsHideLastFrame = false;

	DESCRIBED(SceneGrassID, Component)
};

// Loads another scene on top of its own.
class SceneLoader : public Component {
protected:
	void OnStart() override;

private:
	std::string mSceneName;

	DESCRIBED(SceneLoader, Component)
};

// The path of something that is thrown. It lands on the ground after one second.
class SceneGravity {
public:
	SceneGravity(Vec3 beginPos, Vec3 endPos) : vBeginPos(beginPos), vEndPos(endPos) {}

	Vec3 GetPointAtTime(float seconds) const;
	Vec3 GetRotationAtTime(float seconds) const; // the direction of flight

private:
	static constexpr float fG = -9.8f;
	Vec3 vBeginPos, vEndPos;
	float fV = -0.5f * fG - vBeginPos.y; // upwards at first
};
