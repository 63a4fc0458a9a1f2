#pragma once

#include "elements/Bubble.h"
#include "engine/Handler.h"

struct EventArgs_Bubble_Menu_Finish;

// An element that the player may have for diamonds. It comes as a bonus, drifts over the board, and is lost at the far
// side.
class CostDiamondBubble : public Bubble {
public:
	// Nothing comes of an element whose row tells no price.
	static void Create(int element, Vec3 place);

	// The first one of an element costs half.
	static bool IsFirst(int element);
	// Buys what the bubble with this number (m_UID) holds. Once paid, the bubble opens, even if the game ends in
	// between. If it is gone by then, the diamonds come back.
	static void Buy(int bubble, int diamonds, Handler<bool> onEnd);

	void Init(const Record &record) override;

	// For its tree.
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
	float mUnsavedTime = 0; // since its place was saved

	DESCRIBED(CostDiamondBubble, Bubble)
};
