#pragma once

struct Deal;

// Features and tutorials that the player reaches in the course of the game. Their numbers are bits of
// PlayInfoData::mGuideStep.
enum GuideFunctionOpen {
	GuideFunctionOpen_Energy,
	GuideFunctionOpen_Market,
	GuideFunctionOpen_Order,
	GuideFunctionOpen_Harvest,
	GuideFunctionOpen_MagicCrystal,
	GuideFunctionOpen_CompoundBait,
	GuideFunctionOpen_FreeEnergy = 11, // the bits between belong to the daily tasks
	GuideFunctionOpen_GuideHunter,
	GuideFunctionOpen_GuideBuyWorker,
	GuideFunctionOpen_OnceGift1,
	GuideFunctionOpen_OnceGift2,
};

// Reads and sets the bits of GuideFunctionOpen, which are saved on the server.
struct OpenFunctions {
	// Returns whether a feature is open, or a tutorial done.
	static bool isFunctionOpen(int id);
	static bool IsNeedGuide(int id);
	static void FinishFunctionOpen(GuideFunctionOpen id);
	// Sends all bits to the server.
	static void SendUpdateGuide(int iGuideStep);
	// Sets and sends all bits together with a present that can be taken only once. It is given when the server has the
	// bits.
	static void TakePresent(int iGuideStep, Deal present);
	// Returns the server's bits joined with the known ones, and sends them when the server lacks some.
	static int TakeBits(int known, int fromServer);
};
