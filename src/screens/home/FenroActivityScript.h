#pragma once

// The way through an activity, with its rewards.
class FenroActivityScript {
public:
	// Offers what was left behind in an activity that has ended: rewards taken of both kinds, and steps reached.
	static void ReceiveLeftReward(int activity, int awardNum, int vipAwardNum, int progress);
};
