#pragma once

// The kinds of creatures that move freely over the board. Bubbles are saved with these numbers.
enum eAIType : int {
	eAI_HealthBubble,
	eAI_ElementBubble,
	eAI_Tuvo,
	eAI_Drop,
	eAI_LoveHeart,
	eAI_FlyBlock,
	eAI_RedManFly,
	eAI_BuildActivityExp,
	eAI_ChestActivityExp,
	eAI_CostDiamond,
};
