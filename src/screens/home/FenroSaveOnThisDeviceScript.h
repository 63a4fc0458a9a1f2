#pragma once

#include "engine/Component.h"

class Label;

namespace GSProto {
struct CMD_QUERY_BINDACCOUNT_SC;
}

// Part of the settings. For an account of another service that already has a garden: shows that garden beside the one
// on this device, and lets the player change over to it.
class FenroSaveOnThisDeviceScript : public Component {
public:
	void SetDisplay(const GSProto::CMD_QUERY_BINDACCOUNT_SC &answer);

private:
	void OnRestoreDataByServerClick();
	void OnColseSaveOnThisDeviceClick();

	// Filled in by the template.
	Ref<Label> mThisDeviceLevel, mThisDeviceDiamond, mThisDevicePlayTime;
	Ref<Label> mTheServerLevel, mTheServerDiamond, mTheServerPlayTime;

	DESCRIBED(FenroSaveOnThisDeviceScript, Component)
};
