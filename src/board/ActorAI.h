#pragma once

#include "engine/Math.h"
#include "engine/trees/BehaviourAgent.h"

// A creature: something that floats over the board or walks on it by itself, such as a bubble, a drop or a worker. Its
// behaviour tree decides what it does, by calling operations of its class. The player can tap and drag it. FreeLayer
// has a table of all kinds but the workers.
class ActorAI : public BehaviourAgent {
public:
	int m_AIType = 0;  // eAIType
	int m_UID = 0;     // the number of its record, for kinds that are saved
	int m_BlockId = 0; // the element that it is, or carries

	// Moves the creature over a place of the ground. Creatures float above the elements, and the nearer ones cover the
	// others.
	void SetPlace(Vec3 ground);

	void PauseAI() { m_pauseAI = true; }
	// Ends a pause, and starts the behaviour tree from its beginning.
	virtual void RestartAI();

	// Called when the player touches, taps or drags the creature. Most kinds only remember it here, and their behaviour
	// tree reacts.
	virtual void Touch() {} // before a tap or a drag
	virtual void Click() { m_bClicked = true; }
	virtual void SetOnDrag(bool isOnDrag) { m_bOnDrag = isOnDrag; }

	// Conditions and operations that behaviour trees call.
	bool IsClicked() const { return m_bClicked; }
	bool IsOnDrag() const { return m_bOnDrag; }
	BehaviourStatus SyncDragPosition() const { return m_bOnDrag ? BehaviourStatus::Running : BehaviourStatus::Success; }
	BehaviourStatus BezierMoveToTarget() const; // waits until the flight that FlyTo has begun is over
	virtual void Disappear();

protected:
	void OnFrame() override;
	virtual void Act() { Tick(); } // once a frame
	bool IsPaused() const override { return m_pauseAI; }

	// Flies to a place of the ground in an arc, to one side or the other.
	void FlyTo(Vec3 ground, float seconds);
	// Moves straight towards a place of the ground for one frame; the speed is in cells a second.
	BehaviourStatus StepTo(Vec3 ground, float speed);

	bool m_bClicked = false;

private:
	void OnArrived(Object &) { mIsFlying = false; }

	bool m_pauseAI = false;
	bool m_bOnDrag = false;
	bool mIsFlying = false;

	DESCRIBED(ActorAI, BehaviourAgent)
};
