#pragma once

#include "elements/ElementOperation.h"

// What EventArgs_Block_Devour tells: a block has eaten, which may have turned it into another one.
struct EventArgs_Block_Devour {
	Ref<Object> block;
	int beforeBlockId = 0;
	int afterBlockId = 0;
	int addPoint = 0;
};

// A block that eats other elements: landscapes and habitats grow by that, a flower bed blooms. The player drops the
// food on it, or taps the bubble that shows what it wants, and the nearest such element comes flying. A tap on the
// block does the same, unless it opens what else can be done there.
class DevourBlock : public ElementOperation {
public:
	void Init();
	bool TakeBlock(Object &dropped) override;
	bool OnDevourBlock(int element) override;
	bool AnswersTap() const override { return bool(FindDevourBlock()); } // without food, a tap tells what it waits for
	void CallFood();
	// The picture of the food in the bubble, where a tap calls for it. Null while there is no food.
	Ref<Object> FoodInBubble() const;
	// Shows the player where the food lies.
	void CameraMoveToDevourBlock() const;

protected:
	bool OnClickTrigger() override;

private:
	void CheckDevourHint();
	Ref<Object> FindDevourBlock() const;
	Ref<Object> Become(int element, int points);
	void GiveProperty(const std::string &property) const;

	DESCRIBED(DevourBlock, ElementOperation)
};
