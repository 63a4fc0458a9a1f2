#pragma once

struct Deal;

// Features and tutorials that the player comes to in the course of the game: bits of PlayInfoData::mGuideStep.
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

// Keeps these bits, here and on the server.
struct OpenFunctions {
	// Whether the player has come so far that a feature is open, or a tutorial done.
	static bool isFunctionOpen(int id);
	static bool IsNeedGuide(int id);
	static void FinishFunctionOpen(GuideFunctionOpen id);
	// All bits at once.
	static void SendUpdateGuide(int iGuideStep);
	// The same together with a present that can be taken only once: it comes when the server has the bits.
	static void TakePresent(int iGuideStep, Deal present);
	// Joins the server's bits with the known ones. Those that the server lacks are sent again.
	static int TakeBits(int known, int fromServer);
};
