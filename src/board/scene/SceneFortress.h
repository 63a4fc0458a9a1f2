#pragma once

#include "board/scene/SceneBase.h"

// A place on a battle's map that the sides fight for. Its flags and effects are children of its template.
class SceneFortress : public SceneBase {
public:
	SceneFortress() : SceneBase(GSProto::enSceneItem_Fortress, Arrival::Swells) {}

	// The one with this number on the map, or none.
	static Ref<SceneFortress> Find(int iFortressID);

	void Reset();  // it is nobody's
	void Cancel(); // nobody is taking it any more
	void Finish(); // it has been taken

protected:
	void OnEnabled() override;

private:
	void EndEffects();

	inline static std::vector<Ref<SceneFortress>> mStandPosList;

	Ref<Object> mDefault, mRed, mBlue; // the flags of nobody and of the two sides
	Ref<Object> mRedParticleSys, mBlueParticleSys;

	DESCRIBED(SceneFortress, SceneBase)
};
