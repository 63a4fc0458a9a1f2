#pragma once

#include "engine/Math.h"
#include "engine/trees/BehaviourAgent.h"

// Something that floats over the board or walks on it by itself: a bubble, a drop, a worker. A behaviour tree says what
// it does, in operations of its kind; the player taps and drags it (see FreeLayer, which also has a table of all
// kinds).
class ActorAI : public BehaviourAgent {
public:
	int m_AIType = 0;  // eAIType
	int m_UID = 0;     // its number, for the kinds that are saved
	int m_BlockId = 0; // the element that it is, or carries

	// Moves the creature over a place of the ground. Creatures float above the elements, and the nearer ones cover the
	// others.
	void SetPlace(Vec3 ground);

	void PauseAI() { m_pauseAI = true; }
	// Ends a pause, and begins the behaviour tree anew.
	virtual void RestartAI();

	// What the player does to it; its tree sees to the rest.
	virtual void Touch() {} // before a tap or a drag
	virtual void Click() { m_bClicked = true; }
	virtual void SetOnDrag(bool isOnDrag) { m_bOnDrag = isOnDrag; }

	// For the trees.
	bool IsClicked() const { return m_bClicked; }
	bool IsOnDrag() const { return m_bOnDrag; }
	BehaviourStatus SyncDragPosition() const { return m_bOnDrag ? BehaviourStatus::Running : BehaviourStatus::Success; }
	BehaviourStatus BezierMoveToTarget() const; // runs until the flight is over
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
