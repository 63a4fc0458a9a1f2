#pragma once

#include "board/scene/SceneBase.h"
#include "engine/PerRun.h"

#include <vector>

// A place on a battle's map that the sides fight for. Its flags and effects are children of its template.
class SceneFortress : public SceneBase {
public:
	SceneFortress() : SceneBase(GSProto::enSceneItem_Fortress, Arrival::Swells) {}

	// Returns the place with this number, or null.
	static Ref<SceneFortress> Find(int iFortressID);
	// Call Play, Reset, Finish or Cancel of the place with this number, if the map has it.
	static void PlayFortress(int iFortressID, int side);
	static void ResetFortress(int iFortressID);
	static void FinishFortress(int iFortressID, int side);
	static void CancelFortress(int iFortressID);

	void Play(int side);   // a side begins to take it; so far this is only logged
	void Reset();          // makes it nobody's again
	void Cancel();         // nobody is taking it any more
	void Finish(int side); // a side has taken it

protected:
	void OnEnabled() override;

private:
	void EndEffects();

	inline static PerRun<std::vector<Ref<SceneFortress>>> mStandPosList;

	Ref<Object> mDefault, mRed, mBlue; // the flags of nobody and of the two sides
	Ref<Object> mRedParticleSys, mBlueParticleSys;

	DESCRIBED(SceneFortress, SceneBase)
};
