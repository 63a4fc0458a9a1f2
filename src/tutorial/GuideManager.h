#pragma once

#include "core/QVMonoSignleton.h"

namespace GSProto {
struct SCMessage;
}

// The tutorials, in the order in which they are due.
enum enGuide {
	enGuide_GuideComposeShop,
	enGuide_GuideComposeShell,
	enGuide_GuideMagicStickClick,
	enGuide_GuideOpenCloud,
	enGuide_GuideCleanUpPools,
	enGuide_GuideMakeOrder,
	enGuide_GuideOpenCloudLevel3,
	enGuide_GuideSuperFenro,
	enGuide_GuideOpenChest,
	enGuide_GuideComposeMagicCrystal,
	enGuide_GuideCleanUpPools2,
	enGuide_GuideOpenCloudLevel4,
	enGuide_GuideTreatment,
	enGuide_GuideCompoundBait,
	enGuide_GuideCompoundWaterdroplets,
	enGuide_GuideMax, // none
};

// What opens as the player comes along: bits of PlayInfoData::mGuideStep.
enum GuideFunctionOpen {
	GuideFunctionOpen_Energy,
	GuideFunctionOpen_Market,
	GuideFunctionOpen_Order,
	GuideFunctionOpen_Harvest,
	GuideFunctionOpen_MagicCrystal,
	GuideFunctionOpen_CompoundBait,
	GuideFunctionOpen_FreeEnergy = 11, // those between are the daily tasks'
	GuideFunctionOpen_GuideHunter,
	GuideFunctionOpen_GuideBuyWorker,
	GuideFunctionOpen_OnceGift1,
	GuideFunctionOpen_OnceGift2,
};

// Leads a new player through the game, one tutorial after the other, and keeps what is open already. The server stores
// that.
class GuideManager : public QVMonoSignleton<GuideManager> {
public:
	// Begins the tutorial that is due; so far there is none.
	void CheckGuide() {}
	int mCurrentGuide = enGuide_GuideMax;
	// The player has done what a step of a tutorial asks for; or goes on with another step of it.
	void GuideStepFinish(int, int) {}
	void GuideJumpStep(int, int) {}
	// The player has dropped a block, or combined some; a tutorial about combining may have waited for that.
	void CheckCombineBlockGuide() {}

	// Whether the player has come so far that a feature is open, or a tutorial done.
	static bool isFunctionOpen(int id);
	void FinishFunctionOpen(GuideFunctionOpen id);
	// All bits at once.
	static void SendUpdateGuide(int iGuideStep);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void OnRecvPackage(const GSProto::SCMessage &message);

	DESCRIBED(GuideManager, Component)
};
