#pragma once

#include "elements/Bubble.h"
#include "engine/Handler.h"

struct EventArgs_Bubble_Menu_Finish;

// A bubble with an element that the player can buy for diamonds. It comes as a bonus, drifts over the board, and
// disappears at the far side.
class CostDiamondBubble : public Bubble {
public:
	// Does nothing for an element whose row has no price.
	static void Create(int element, Vec3 place);

	// Whether the player has never bought this element from a bubble. The first one costs half.
	static bool IsFirst(int element);
	// Buys what the bubble with this number (m_UID) holds. Once paid, the bubble opens, even if the game ends in
	// between. If it is gone by then, the diamonds come back.
	static void Buy(int bubble, int diamonds, Handler<bool> onEnd);

	void Init(const Record &record) override;

	// Called by the behaviour tree.
	void OpenCostDiamondMenu();
	BehaviourStatus MoveToTarget();
	void WaterDropDie();
	void ReleaseBubble() override;

protected:
	void OnCreated() override;

private:
	void Arrive();
	void Appear();
	void HandleCostDiamondFinish(const EventArgs_Bubble_Menu_Finish &finish);

	int m_DiamondCost = 0;
	float mUnsavedTime = 0; // seconds since its place was saved

	DESCRIBED(CostDiamondBubble, Bubble)
};
