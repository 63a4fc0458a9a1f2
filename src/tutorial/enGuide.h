#pragma once

// The tutorials, almost in the order in which they are due (GuideManager::DueGuide): CompoundWaterdroplets follows
// MakeOrder, and CompoundBait belongs to the island. Those up to MakeOrder introduce the home screen.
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
