#include "model/ServerAnswers.h"

#include "windows/UINetTipsSgl.h"

#include <algorithm>

void ServerAnswer::Hear(std::span<const ServerAnswer> answers, const GSProto::SCMessage &message)
{
	const auto answer = std::ranges::find(answers, message.iCmd, &ServerAnswer::command);
	if (answer == answers.end())
		return;
	if (answer->isAwaited)
		UINetTipsSgl::Hidden();
	if (answer->handle)
		answer->handle(message);
}
