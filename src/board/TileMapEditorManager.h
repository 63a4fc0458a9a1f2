#pragma once

#include "board/BoardCounters.h"
#include "board/LayerText.h"
#include "board/SaveSchedule.h"
#include "board/rules/Board.h"
#include "engine/Component.h"
#include "engine/PerRun.h"
#include "engine/Record.h"
#include "engine/Routine.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

class ActorAI;
class BlockDragging;
class Camera;
class TileMapEdit;

namespace GSProto {
struct CMD_QUERY_PLAYER_DIY_MAP_SC;
struct SCMessage;
struct stExternInfo;
struct stMapAddtion;
}

enum eMapMode { eMM_MainGame, eMM_Instancing1, eMM_ActivityMap, eMM_Num };

// What can be saved of a board, see SaveSchedule.
struct SaveMapFlags {
	enum : int {
		TileLayer1 = 1 << 1, // the elements
		TileLayer4 = 1 << 4, // healing received
		TileLayer5 = 1 << 5, // fog
		Bubble = 1 << 6,
		Tuvo = 1 << 7,
		ElementFlag = 1 << 8,
		UnlockFlag = 1 << 9,
		ActivityRecord = 1 << 10,
		ElementAwardFlag = 1 << 11,
	};
};

// The board that the player is on: asks the server for it, builds it from the answer a step a frame, and sends back
// what changes. It lives as long as the board's scene.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;
	inline static PerRun<eMapMode> m_MapMode;
	inline static PerRun<int> m_ActivityId = -1;
	// The areas of the current map that have been opened.
	inline static PerRun<std::vector<int>> s_UnlockFlag;
	// What the board currently offers: 0 nothing, 1 drops of energy, 2 speeding up for gold, 3 pearl merchants,
	// 4 faster building.
	inline static PerRun<int> s_GenerateCurrentSpecialActivity;

	// From which levels on land can be opened, as the server has it.
	static void InitMapLockLevel(const std::string &levels);

	// Energy of the current map. The instance map has none.
	static void AddEnergy(int addValue);
	// A counter has changed at a place of the board: everybody who shows it follows.
	static void NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position);

	// Goes to a board. What the old one still has to save leaves first.
	static void LoadSceneSync(eMapMode mode, int activityId = -1);
	// Another player has signed in: forgets what the last one has found. So far nothing of that is kept.
	static void ResetElementFlag() {}
	static bool HasInstance() { return bool(instance); }
	static bool IsMainGame() { return m_MapMode == eMM_MainGame; }
	static bool IsInstanceGame() { return m_MapMode == eMM_Instancing1; }
	static bool IsActivityMap() { return m_MapMode == eMM_ActivityMap; }
	static int GetFenroGameRule(eMapMode mode) { return mode + 1000; }

	// Progress of the tasks of the day: which kind, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);

	Ref<Camera> EditCamera() const;
	// Null until the board stands.
	Board *GetBoard() const { return mIsBuilt ? mBoard.get() : nullptr; }
	Ref<TileMapEdit> Elements() const { return m_tileMapEdit; }

	void SaveMap(int saveMapFlag) { mSaves.Ask(saveMapFlag); }
	// An element for which the board has no room now. It comes back as soon as there is some.
	void KeepForLater(int element) { mWaiting.push_back(element); }

	// The workers on the board, by number.
	const std::map<int, Ref<ActorAI>> &GetAllTuvos() const { return mTuvos; }
	// All creatures that float over the board.
	const std::map<int, Ref<ActorAI>> &GetBubbles() const { return mBubbles; }

	// Elements that a screen gives to the player. A creature carries them to the board, and the caller gives it more,
	// or shows it; so far there is none, and they come by themselves.
	void UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num);

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnLate() override;
	void OnDestroyed() override;

private:
	void QueryMyDiyMap();
	void OnReceivePlayerDiyMapMsg(const GSProto::SCMessage &message);
	Routine InitUserMap(RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> answer);
	bool ReadAnswer(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);
	void ReadBoard(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);
	void ReadExtraState(const std::string &bytes);
	bool IsBlockUnlocked(int area) const;

	void HandleMapEditSaveEvent(int, const Value &layer);
	void HandleOnRsAuthOkEvent(int, const Value &) { QueryMyDiyMap(); }
	void PlaceWaiting();
	void SendSave(int kind);
	void SendLayer(int index, const LayerGrid &layer);
	void SendChangeCoreProp();

	Ref<TileMapEdit> m_tileMapEdit;
	Ref<BlockDragging> mDragging;
	std::unique_ptr<Board> mBoard;
	bool mIsBuilt = false;
	Routine mBuilding;
	RecordRef<GSProto::stMapAddtion> mMapAddtion; // as received; whoever owns parts of it changes them
	SaveSchedule mSaves;
	std::vector<int> mWaiting;
	std::map<int, Ref<ActorAI>> mTuvos;
	std::map<int, Ref<ActorAI>> mBubbles;

	DESCRIBED(TileMapEditorManager, Component)
};
