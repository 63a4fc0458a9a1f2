#pragma once

#include "board/EnergyRecovery.h"
#include "board/Reached.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "garden/SaveSchedule.h"
#include "garden/rules/Cell.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class BlockDragging;
class Board;
class Camera;
class PlayerMap;
class TileClouds;
class TileGrey;
class TileHealth;
class TileMapEdit;

// The board that the player is on. It shows the map that the session brings (see BoardSession) and is where everybody
// meets the board: the screens, the elements, the creatures, the tutorial. It lives as long as the board's scene.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;

	// Whether a drop has ever drifted into the view. Kept on this device; nothing else depends on it yet.
	inline static PerRun<bool> s_WaterDropTip;
	static void LoadUserSetting();
	static void SaveUserSetting();

	// Goes to a board. What the old one still has to save is sent first.
	static void LoadSceneSync(eMapMode mode, int activityId = -1);
	// Called right before another scene takes the board's place: what was dropped combines at once.
	static void LeaveBoard();
	// The board that is being loaded will not come: its screens open without it, so that the player can be told why.
	static void GiveUpLoading();
	static bool HasInstance() { return bool(instance); }
	// The board cannot be shown, as its maps or its elements are damaged.
	inline static Multicast<> onNothingToPlay;

	Ref<Camera> EditCamera() const;
	// Null until the board stands.
	Board *GetBoard() const;
	PlayerMap *GetMap() const { return mMap.get(); }
	void SaveMap(int kinds); // SaveMapFlags; what the map changes itself is saved without this
	// What lies on it, and over it: clouds on closed land, on sick land, and fog.
	Ref<TileMapEdit> Elements() const { return m_tileMapEdit; }
	Ref<TileClouds> Clouds() const { return m_tileClouds; }
	Ref<TileHealth> Health() const { return m_tileHealth; }
	Ref<TileGrey> Fog() const { return m_tileGrey; }
	// Another player's board can only be looked at: nothing on it can be touched, or is saved. Its land is as open as
	// its owner's level says.
	void SetGuestState(bool isGuest, int unlockBlockLV = 1);
	inline static Multicast<bool> onGuestState;
	bool IsGuest() const { return reached::hostLevel > 0; }

	// Up to which level the player's land is open, as the profile has it.
	static void SetBlockUnlockLV(int level);

	// Old names of functions in Reached.h. New code calls those.
	static void SetElementAwardFlag(int blockId) { reached::SetAward(blockId, true); }
	static void RemoveElementAwardFlag(int blockId) { reached::SetAward(blockId, false); }
	static void CheckFindNewElement(int blockId) { reached::Find(blockId); }
	static int GetPlayerLV() { return reached::Level(); }

	Ref<Object> UnlockRoot() const; // of the markers over closed land

	// Seconds until the next point of energy; 0 while none is to come.
	static float GetEnergyRecoveryLeftTime();
	// How many workers are busy on the home map, which follows from what stands there. EVENT_UI_WORKERS_REFRESH tells
	// of each change, and of how many there are.
	inline static PerRun<int> m_InProgressWorkerNum;

	// Shows an amount that flies to its counter from a place of the board. The counter itself tells of its change.
	static void NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position);
	// A block has been used for something that the server gives.
	void UseBlock_Send2Server(const Object &block);

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	void HandleMapEditSaveEvent(int layer);
	void HandleChange(int) { mHasOtherWork = true; }
	void HandleGuildTaskEvent(int task);
	void ShowActivity();
	void HandleDamage() { TellDamage(); }
	Routine TellDamage();
	static void OpenScreens();
	static void CloseLoading();
	void ShowMap(const std::shared_ptr<PlayerMap> &map);
	Routine InitUserMap();
	void CheckBubbleInBag();
	void CountWorkers();
	void HandleRefreshPropertyEvent();

	std::shared_ptr<PlayerMap> mMap; // what the scene shows
	bool mIsStanding = false;        // with its screens; a newer map changes nothing about that
	Routine mBuilding;
	EnergyRecovery mEnergyRecovery;
	int mWorkersTold = 0;       // the limit of workers that was last told
	bool mHasOtherWork = false; // something stands on the board that did not stand there before
	Ref<TileMapEdit> m_tileMapEdit;
	Ref<TileClouds> m_tileClouds;
	Ref<TileHealth> m_tileHealth;
	Ref<TileGrey> m_tileGrey;
	Ref<BlockDragging> mDragging;

	DESCRIBED(TileMapEditorManager, Component)
};

// The board in play; null until it stands, and in scenes without one.
Board *TheBoard();
