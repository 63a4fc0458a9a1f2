#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "records/gs_battle_scene.h"

#include <vector>

class Renderer;
class ScaleTween;
struct EventArgs_MapEditEnd;

// Something of a battle's map that stands on a block: a wall, grass, a tower. It swells for a moment when its block has
// been put down, and has an arrow over it while the block is picked up. Its looks come with the template: the first
// child is its model, a child "jiantou" the arrow.
class SceneBase : public Component {
public:
	GSProto::enSceneItemType Type() const { return mType; }
	int Id() const { return ID; }

	// Makes the model swell, unless it does so already. Does nothing without a model.
	void SetAnimator();
	// Returns the tween that makes the model swell, for others to play, or null without a model. If this call creates
	// the tween, the model swells three times as much.
	Ref<ScaleTween> GetTweenScale() { return PutAnimation(0.75f); }

	void SetEditState(bool bSelected);
	// Makes the model glow while it is selected, from now on.
	void InitSelectedEffect();
	// Start and stop the pulsing of the arrow.
	void EnableArrowScale() { SetArrowPulsing(true); }
	void DisableArrowScale() { SetArrowPulsing(false); }

protected:
	// What happens when it appears: nothing; it swells; or it swells on boards, and is inactive in other scenes.
	enum class Arrival { Quiet, Swells, SwellsOnBoards };
	explicit SceneBase(GSProto::enSceneItemType type = GSProto::enSceneItem_Begin, Arrival arrival = Arrival::Quiet)
		: mType(type), mArrival(arrival)
	{
	}

	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;

private:
	void HandlePickup(const Ref<Object> &block);
	void HandleBlockPutSuccess(const EventArgs_MapEditEnd &end);
	bool BelongsTo(const Ref<Object> &block) const;
	Ref<ScaleTween> PutAnimation(float growth);
	void SetArrowPulsing(bool isPulsing);
	void Tint(float brightness);

	GSProto::enSceneItemType mType;
	Arrival mArrival;
	int ID = 0; // set by the map
	Ref<ScaleTween> mTweenScale, mTweenScaleJiantou;
	std::vector<Ref<Renderer>> mMeshRenderers; // the parts that glow
	bool mIsSelect = false;
	double mSelectedSince = 0;

	DESCRIBED(SceneBase, Component)
};

class SceneGround : public SceneBase {
public:
	SceneGround() : SceneBase(GSProto::enSceneItem_Ground, Arrival::Swells) {}
	DESCRIBED(SceneGround, SceneBase)
};
class SceneBrick : public SceneBase {
public:
	SceneBrick() : SceneBase(GSProto::enSceneItem_Brick, Arrival::SwellsOnBoards) {}
	DESCRIBED(SceneBrick, SceneBase)
};
class SceneBlocking : public SceneBase {
public:
	SceneBlocking() : SceneBase(GSProto::enSceneItem_Blocking, Arrival::Swells) {}
	DESCRIBED(SceneBlocking, SceneBase)
};
class SceneRiverBrick : public SceneBase {
public:
	SceneRiverBrick() : SceneBase(GSProto::enSceneItem_RiverBrick, Arrival::Swells) {}
	DESCRIBED(SceneRiverBrick, SceneBase)
};
class SceneGrass : public SceneBase {
public:
	SceneGrass() : SceneBase(GSProto::enSceneItem_Grass, Arrival::SwellsOnBoards) {}
	DESCRIBED(SceneGrass, SceneBase)
};
class SceneTower : public SceneBase {
	DESCRIBED(SceneTower, SceneBase)
};
class SceneBuilding : public SceneBase {
	DESCRIBED(SceneBuilding, SceneBase)
};
class SceneCrystal : public SceneBase {
	DESCRIBED(SceneCrystal, SceneBase)
};
class SceneBullet : public SceneBase {
	DESCRIBED(SceneBullet, SceneBase)
};
