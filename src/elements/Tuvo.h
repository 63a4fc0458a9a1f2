#pragma once

#include "board/ActorAI.h"
#include "elements/KeptRecord.h"
#include "garden/rules/Board.h"
#include "records/gs_board.h"

#include <string>
#include <vector>

class BlockProgress;
class SkeletalAnimation;

// What EVENT_PET_EVENT carries: a worker has come, or has learnt something.
enum PetEvent { PetEvent_Appear, PetEvent_Upgrade };
struct EventArgs_PetEventInfo {
	PetEvent mPetEvent;
	Vec3 mPos;
	int mElementID;
};

// A small worker that roams the board. It gathers from the elements that it knows and carries what it finds to a free
// place. The player can tap it, carry it onto a block, or call it there by a double tap. What it is, carries and has
// learnt stands in the map's record, which is what is saved; TuvoLayer shows one for each record.
class Tuvo : public ActorAI {
public:
	using Record = KeptRecord<GSProto::stTuvo, SaveMapFlags::Tuvo>;
	void Init(const Record &record);
	const Record &GetRecord() const { return mRecord; }

	// Whether the player can call the worker: not while it works, carries something, or is on its way to another call.
	bool CanUse() const;
	bool CanWorkOn(int element) const;
	// The block at which it works now, and the one at which it works or wants to; 0 while there is none.
	PieceId Workplace() const { return mIsWorking ? m_ActionTarget : 0; }
	PieceId ActionTarget() const { return m_ActionTarget; }
	// Called when the player calls the worker: it runs to the block and begins to work.
	void StartManualOperation(PieceId block);
	// Ends its work, and nothing comes of what it has done so far.
	void InterruptCollectingOrBuilding();

	void Touch() override;
	void Click() override;
	void SetOnDrag(bool isOnDrag) override;
	void RestartAI() override;
	// Makes a new worker stand still for a moment, so that the player sees it. He can call it away at once.
	void Greet();

	// Puts down what it carries, beside an equal element if there is one. Without room, the element floats in a bubble.
	void ManualDropItem();

	// Its house, and how it sleeps there (see TuvoHouses): seconds that are left of its night, and how strong it is.
	Ref<Object> m_SleepingTarget;
	int m_maxEnergy = 1;
	float SleepLeft() const;
	void SetSleepLeft(float seconds);
	float TickSleeping(float seconds); // returns what is left then
	bool IsSleeping() const { return m_SleepingTarget && SleepLeft() > 0; }
	void InterruptSleep();
	void FinishSleep();

	// Its experience, and how many of the gifts for its levels the player has taken.
	int PetExp() const;
	int LevelRewardNum() const;
	void SetLevelRewardNum(int count);

	// A worker can belong to one hero.
	bool IsEquipped() const { return GetEquippedHeroUid() > 0; }
	int GetEquippedHeroUid() const;

	// Called by the behaviour tree.
	void FindRandomTarget();
	BehaviourStatus MoveToRandomTarget();
	bool FindCollectTarget();
	BehaviourStatus MoveToActionTarget();
	bool StartCollecting();
	bool HasCollectedItem() const;
	bool FindEmptyPlaceToDropItem();
	BehaviourStatus MoveToDropItemTarget();
	bool DropItem();
	void SetAnimation(const std::string &name);
	// Walks to its house, and goes to bed there.
	BehaviourStatus MoveToSleepTarget();
	bool StartSleep();
	// Workers neither build nor sleep of their own accord, nor do they tire: the player sends them. A behaviour tree
	// may still ask.
	bool FindBuildTarget();
	bool StartBuilding();
	bool FindSleepTarget();
	int GetCurEnergy();

protected:
	void Act() override;

private:
	BehaviourStatus WalkTo(Vec3 place, float speed);
	void AdjustDirection(Vec3 way);

	void UpdateManualOperation();
	PieceId BlockBelow() const;
	bool StartWork(PieceId block);
	bool DoActionOnCurPostion();
	void TickCollecting();
	void FinishCollecting();

	void Carry(int element);
	void ShowCollectedItem();
	bool PutDown(Cell cell);
	void ChangeSize(float from, float to);
	void DelayHide();

	Record mRecord;
	std::vector<int> m_TargetIds; // the elements that it can work on
	int m_ActionSpeed = 0;        // points of work in a second

	Vec3 m_moveTargetPos{0};
	PieceId m_ActionTarget = 0;       // the block at which it works, or wants to
	PieceId m_ManualActionTarget = 0; // the block to which the player has called it
	bool mIsWorking = false;
	float mGreeting = 0; // seconds for which it still stands and greets
	Cell mWorkCell;      // the cell of the block; the work ends when the block moves
	float m_CollectingLeftPoint = 0;
	Ref<BlockProgress> mProgress;
	bool mHasToldNoRoom = false; // whether the player knows that there is no room for what it carries

	Ref<SkeletalAnimation> mAnimator;
	Ref<Object> m_CollectedPoint; // where it carries something, above its head
	Ref<Object> m_EffectPoint;

	DESCRIBED(Tuvo, ActorAI)
};
