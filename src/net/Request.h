#pragma once

#include "net/PBNetworkWrapper.h"
#include "records/gs_message.h"

// Sends a request to the server: the command, the field of the message for its body, and the body.
//
//     SendRequest(GSProto::CMD_FOLLOW, &GSProto::CSMessage::csFollow, {.bIsFollow = true, .strUUID = player});
template <class Body>
void SendRequest(int command, RecordRef<Body> GSProto::CSMessage::*place, Body body)
{
	GSProto::CSMessage message{.iCmd = command};
	message.*place = std::move(body);
	PBNetworkWrapper::SendData(message);
}

// Sends one of the many commands that need no body.
inline void SendRequest(int command)
{
	PBNetworkWrapper::SendData({.iCmd = command});
}
