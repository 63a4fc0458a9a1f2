#pragma once

#include "core/GlobalEventManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_message.h"

#include <span>

// Tells how to handle an answer of the server. Used in tables of commands:
//
//     const ServerAnswer PlayerSystem::answers[] = {
//         {CMD_RANK, ToSystem<&PlayerSystem::OnRankList>, true},
//         {CMD_QUERY_GAMERULE, PassOn<EVENT_UI_BATTLE_REFRESH, &SCMessage::scQueryGameRule>},
//     };
//     ServerAnswer::Hear(answers, message);
struct ServerAnswer {
	int command;
	void (*handle)(const GSProto::SCMessage &) = nullptr;
	bool isAwaited = false; // whether a screen waits for the answer; the waiting sign is then hidden

	// Handles a message by its command. Does nothing when the command is not in the table.
	static void Hear(std::span<const ServerAnswer> answers, const GSProto::SCMessage &message);
};

// PassOn raises an event with the answer's body, or does nothing without a body. TellOf raises an event without
// arguments.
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
// Does the same as PassOn, but only when the answer reports a success.
template <auto Event, auto Body>
void PassOnSuccess(const GSProto::SCMessage &message)
{
	if (const auto &answer = message.*Body; answer && answer->iResult == 0)
		Tell(Event, {answer});
}

// These pass an answer, or its body, to a system of the player's data.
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
