#pragma once

#include "engine/Handler.h"

#include <utility>

// What the player has pressed in a window that asks something, and the callback that gets the answer.
enum class enClickType { enType_NO, enType_YES, enType_CANCEL, enType_Reduce };
using OnEventCallBack = Handler<enClickType>;

// Calls the handler once, however often the player presses. The handler closes the window. Returns false when the
// owner of the handler is gone, so that the window has to close by itself.
inline bool AnswerOnce(OnEventCallBack &callback, enClickType answer)
{
	const OnEventCallBack asker = std::exchange(callback, {});
	if (asker.HasLostOwner())
		return false;
	asker(answer);
	return true;
}
