#pragma once

#include "board/BoardCounters.h"
#include "board/EnergyRecovery.h"
#include "board/MapMode.h"
#include "board/SaveSchedule.h"
#include "board/rules/Cell.h"
#include "engine/Component.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"

#include <array>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class ActorAI;
class BlockDragging;
class Board;
class Camera;
class PlayerMap;
class TileClouds;
class TileGrey;
class TileHealth;
class TileMapEdit;
class Tuvo;

// The board that the player is on. It shows the map that the session brings (see BoardSession) and is where everybody
// meets the board: the screens, the elements, the creatures, the tutorial. It lives as long as the board's scene.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;
	inline static PerRun<eMapMode> m_MapMode;
	inline static PerRun<int> m_ActivityId = -1;
	inline static PerRun<int> m_ActivityBlockSkinId; // how the elements look during an activity

	// Whether the player has been told what drops of water are for. Kept on this device.
	inline static PerRun<bool> s_WaterDropTip;
	static void LoadUserSetting();
	static void SaveUserSetting();

	// Goes to a board. What the old one still has to save leaves first.
	static void LoadSceneSync(eMapMode mode, int activityId = -1);
	static bool HasInstance() { return bool(instance); }
	static bool IsMainGame() { return m_MapMode == eMM_MainGame; }
	static bool IsInstanceGame() { return m_MapMode == eMM_Instancing1; }
	static bool IsActivityMap() { return m_MapMode == eMM_ActivityMap; }
	static int GetFenroGameRule(eMapMode mode) { return GameRuleOf(mode); }

	Ref<Camera> EditCamera() const;
	// Null until the board stands.
	Board *GetBoard() const;
	PlayerMap *GetMap() const { return mMap.get(); }
	// What lies on it, and over it: clouds on closed land, on sick land, and fog.
	Ref<TileMapEdit> Elements() const { return m_tileMapEdit; }
	Ref<TileClouds> Clouds() const { return m_tileClouds; }
	Ref<TileHealth> Health() const { return m_tileHealth; }
	Ref<TileGrey> Fog() const { return m_tileGrey; }
	// Something of these kinds has changed (SaveMapFlags).
	void SaveMap(int saveMapFlag);
	// Another player's board can only be looked at: nothing on it can be touched, or is saved. Its land is as open as
	// its owner's level says.
	void SetGuestState(bool isGuest, int unlockBlockLV = 1);
	bool IsGuest() const { return m_bGuest; }
	int GuestUnlockBlockLV() const { return m_GuestUnlockBlockLV; }

	// Which elements the player has found. Only those that the tables count as discoveries can be.
	static bool IsElementLocked(int blockId);
	static bool CanGetElementAward(int blockId);
	static void SetElementAwardFlag(int blockId);
	static void RemoveElementAwardFlag(int blockId);
	// Something stands on the board. EVENT_MAP_FOUND_NEW_BLOCK tells when it is the first of its kind.
	static void CheckFindNewElement(int blockId);

	// Whether land that asks for this element must wait for it. On the activity map it has to lie on the board.
	static bool IsElementMissing(int blockId);

	static int GetPlayerLV(); // of this map, at least 1
	// The level from which on there is no more land to open yet, for each map; the server has its own.
	inline static PerRun<std::array<int, eMM_Num>> s_LevelLock = std::array{25, 23, std::numeric_limits<int>::max()};
	static int LevelLock() { return (*s_LevelLock)[m_MapMode]; }
	inline static PerRun<int> s_ShopNum = 10;
	static void InitMapLockLevel(const std::string &levels);

	Ref<Object> UnlockRoot() const; // of the markers over closed land

	// Energy of the current map. The instance map has none.
	static void AddEnergy(int addValue);
	// Seconds until the next point of it; 0 while none is to come.
	static float GetEnergyRecoveryLeftTime();
	// How many workers there are, and how many are busy. That follows from what stands on the board;
	// EVENT_UI_WORKERS_REFRESH tells of each change.
	inline static PerRun<int> m_InProgressWorkerNum;

	// A counter has changed at a place of the board: everybody who shows it follows.
	static void NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position);
	// Progress of the tasks of the day: which kind, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);
	// Progress of achievements on the home map: "2079#20791" is a kind and what it is about.
	static void playerArchiveAdd(const std::string &param);

	// A block has been used for something that the server gives.
	void UseBlock_Send2Server(const Object &block);

	// The workers that roam the board. Three equal ones can become one of the next level.
	static const std::vector<Ref<Tuvo>> &GetAllTuvos();
	// A worker goes with a hero, or leaves it. False when there is no such worker, or it has another hero.
	static bool HeroEquipTuvo(int tuvoUid, int heroUid);
	static bool HeroUnquipTuvo(int tuvoUid);
	// Elements that a screen gives to the player come in a bubble. The caller may give it more, and shows it in the
	// end.
	void UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num);

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	void HandleMapEditSaveEvent(int, const Value &layer);
	void HandleGuildTaskEvent(int, const Value &task);
	void ShowActivity();
	void HandleDamage() { TellDamage(); }
	Routine TellDamage();
	static void OpenScreens();
	static void CloseLoading();
	void ShowMap(const std::shared_ptr<PlayerMap> &map);
	Routine InitUserMap();
	void CheckBubbleInBag();
	void CountWorkers();
	void HandleRefreshPropertyEvent(int, const Value &);

	std::shared_ptr<PlayerMap> mMap; // what the scene shows
	bool mIsStanding = false;        // with its screens; a newer map changes nothing about that
	bool m_bGuest = false;
	int m_GuestUnlockBlockLV = 1; // the owner's level
	Routine mBuilding;
	EnergyRecovery mEnergyRecovery;
	int mWorkersTold = 0;       // the most that there can be
	bool mHasOtherWork = false; // something stands on the board that did not stand there before
	Ref<TileMapEdit> m_tileMapEdit;
	Ref<TileClouds> m_tileClouds;
	Ref<TileHealth> m_tileHealth;
	Ref<TileGrey> m_tileGrey;
	Ref<BlockDragging> mDragging;
	mutable Ref<Camera> m_EditCamera; // found when it is first asked for

	DESCRIBED(TileMapEditorManager, Component)
};
