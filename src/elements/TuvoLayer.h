#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/Record.h"
#include "garden/rules/Board.h"

#include <optional>
#include <vector>

class DropPreview;
class Tuvo;
struct EventArgs_DoubleClickBlock;
namespace GSProto {
struct stTuvo;
}

// The workers that roam the board: one for each of the map's records, whoever adds or removes it. Here they learn where
// there is work, room and ground to stand on; and a double tap on a block sends one there.
class TuvoLayer : public QVMonoSignleton<TuvoLayer> {
public:
	// Those that came first stand first.
	const std::vector<Ref<Tuvo>> &Tuvos() const { return m_Tuvos; }
	Ref<Tuvo> GetActorAIByUUID(int uid) const;
	Ref<Tuvo> GetHeroWearActorAI(int heroUid) const; // the one who goes with a hero
	Ref<Tuvo> FindTuvo(int element) const;
	// A worker that could be called now: any, or one that can work on this element.
	Ref<Tuvo> FindIdleTuvo() const;
	Ref<Tuvo> FindTuvoByFood(int element) const;
	// Lets all of them rest, or go on.
	void SetAllTuvoAiEnable(bool isEnabled);

	// A new one near a place of the ground; null when no worker has this number.
	Ref<Tuvo> CreateElementTuvo(int element, Vec3 place);
	// The picture of one for a window, where it only stands; null for an unknown number.
	static Ref<Object> CreateElementTuvoUI(int element, Object &parent);
	// Some elements (4251 to 4299) are pets: the first one of its kind comes as a worker. False when it stays an
	// element.
	bool CheckModifyPetElementId(int element, Vec3 place);
	// Hatches workers from combined eggs; chance decides which.
	void HatchTuvos(int egg, int count, Vec3 place);
	// Three equal ones become one of the next level. False when there are fewer, or there is no such level.
	bool CombineTuvo(int element);

	// Whether a block has work for this one now: it knows the element, and not too many are at it.
	bool HasWorkFor(const Tuvo &tuvo, PieceId block) const;
	// A random block to gather from; 0 when there is none.
	PieceId FindCollectBlock(const Tuvo &tuvo) const;
	// The nearest block to build on.
	PieceId FindBuildBlock(const Tuvo &tuvo) const;
	// The block becomes what was built. Without this call, workers go on building for ever.
	void FinishBuilding(PieceId block);
	// Room for an element: beside the equal one nearest to a place, or else where the player looks.
	std::optional<Cell> FindEmptyPlaceToDropItem(int element, Vec3 place) const;
	bool IsGround(Vec3 place) const;
	bool IsPointInMapArea(Vec3 place) const;
	// The place itself if a worker can stand there, or else the nearest cell where it can.
	Vec3 NearestGround(Vec3 place) const;

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	template <class Test>
	Ref<Tuvo> First(const Test &test) const;
	void FollowMap();
	Ref<Tuvo> Show(const RecordRef<GSProto::stTuvo> &record);
	void HandleActionHintEvent(const Ref<Object> &block);
	void HandleDoubleClickActionBlock(const EventArgs_DoubleClickBlock &click);

	std::vector<Ref<Tuvo>> m_Tuvos;
	std::vector<RecordRef<GSProto::stTuvo>> mRecords; // of the map, when it was last looked at
	// Over the block where the worker in the player's hand would work.
	Ref<DropPreview> mHint;
	PieceId mHintedBlock = 0;

	DESCRIBED(TuvoLayer, Component)
};
