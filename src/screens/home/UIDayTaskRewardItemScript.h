#pragma once

#include "engine/Component.h"
#include "records/qv_progress.h"

class Label;
class RotationTween;

// A chest for the day's activity points. When the player has enough of them it turns and glows, until a tap has taken
// its content.
class UIDayTaskRewardItemScript : public Component {
public:
	void SetDisPlay(const RecordRef<QVGame::VitalityRewardItem> &row);

protected:
	void OnCreated() override;

private:
	void ShowState();
	void OnClick();

	// Filled in by the template.
	Ref<Label> mLabelNeed;
	Ref<RotationTween> mChest;
	Ref<Object> mGlow;
	Ref<Object> mTaken;

	RecordRef<QVGame::VitalityRewardItem> mRow;

	DESCRIBED(UIDayTaskRewardItemScript, Component)
};
