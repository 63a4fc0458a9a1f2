#pragma once

#include "core/GlobalEventManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_message.h"

#include <span>

// What becomes of the server's answers, as a table of commands:
//
//     const ServerAnswer PlayerSystem::answers[] = {
//         {CMD_RANK, ToSystem<&PlayerSystem::OnRankList>, true},
//         {CMD_QUERY_GAMERULE, PassOn<EVENT_UI_BATTLE_REFRESH, &SCMessage::scQueryGameRule>},
//     };
//     ServerAnswer::Hear(answers, message);
struct ServerAnswer {
	int command;
	void (*handle)(const GSProto::SCMessage &) = nullptr;
	bool isAwaited = false; // a screen waits for it: the waiting sign is hidden

	// Other messages pass by.
	static void Hear(std::span<const ServerAnswer> answers, const GSProto::SCMessage &message);
};

// The answer's body goes on as an event; without a body nothing happens. TellOf only says that an answer has come.
template <auto Event, auto Body>
void PassOn(const GSProto::SCMessage &message)
{
	if (message.*Body)
		Tell(Event, {message.*Body});
}
template <auto Event>
void TellOf(const GSProto::SCMessage &)
{
	Tell(Event);
}
// Only when it reports a success.
template <auto Event, auto Body>
void PassOnSuccess(const GSProto::SCMessage &message)
{
	if (const auto &answer = message.*Body; answer && answer->iResult == 0)
		Tell(Event, {answer});
}

// A system of the player's data takes the answer, or its body.
template <class T>
struct OperationOf;
template <class System, class Argument>
struct OperationOf<void (System::*)(Argument)> {
	using Owner = System;
};
template <auto Operation>
void ToSystem(const GSProto::SCMessage &message)
{
	if (const auto system = OwnSystem<typename OperationOf<decltype(Operation)>::Owner>())
		((*system).*Operation)(message);
}
template <auto Operation, auto Body>
void BodyToSystem(const GSProto::SCMessage &message)
{
	const auto system = OwnSystem<typename OperationOf<decltype(Operation)>::Owner>();
	if (system && message.*Body)
		((*system).*Operation)(*(message.*Body));
}
