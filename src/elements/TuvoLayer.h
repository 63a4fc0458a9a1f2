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
	// All workers on the board, the oldest first.
	const std::vector<Ref<Tuvo>> &Tuvos() const { return m_Tuvos; }
	Ref<Tuvo> GetActorAIByUUID(int uid) const;
	Ref<Tuvo> GetHeroWearActorAI(int heroUid) const; // the worker who belongs to a hero
	Ref<Tuvo> FindTuvo(int element) const;
	// Return a worker that the player could call now: any, or one that can work on this element.
	Ref<Tuvo> FindIdleTuvo() const;
	Ref<Tuvo> FindTuvoByFood(int element) const;
	// Stops all workers, or lets them go on.
	void SetAllTuvoAiEnable(bool isEnabled);

	// Creates a worker near a place of the ground. Returns null when there is no worker with this element number.
	Ref<Tuvo> CreateElementTuvo(int element, Vec3 place);
	// Creates the figure of a worker for a window, where it only stands. Returns null for an unknown number.
	static Ref<Object> CreateElementTuvoUI(int element, Object &parent);
	// Creates a worker in place of a pet's element (4251 to 4299), if the player does not have this pet yet. Returns
	// false for all other elements, which stay elements.
	bool CheckModifyPetElementId(int element, Vec3 place);
	// Hatches workers from combined eggs; chance decides which.
	void HatchTuvos(int egg, int count, Vec3 place);
	// Combines three equal workers into one of the next level. Returns false when there are fewer, or there is no such
	// level.
	bool CombineTuvo(int element);

	// Whether a worker can work at a block now: it must know the element, and there must not be too many workers at it.
	bool HasWorkFor(const Tuvo &tuvo, PieceId block) const;
	// A random block to gather from; 0 when there is none.
	PieceId FindCollectBlock(const Tuvo &tuvo) const;
	// The nearest block to build on.
	PieceId FindBuildBlock(const Tuvo &tuvo) const;
	// Turns a block into what was built there. Without this call, workers go on building for ever.
	void FinishBuilding(PieceId block);
	// Finds a free cell for an element: beside the equal one nearest to a place, or else in the middle of the view.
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
	std::vector<RecordRef<GSProto::stTuvo>> mRecords; // the map's records when they were last compared
	// Marks the block at which the worker that the player carries would begin to work.
	Ref<DropPreview> mHint;
	PieceId mHintedBlock = 0;

	DESCRIBED(TuvoLayer, Component)
};
