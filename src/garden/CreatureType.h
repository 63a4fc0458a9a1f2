#pragma once

// What moves freely over the board, by the numbers under which bubbles are saved.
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
