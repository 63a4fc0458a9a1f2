#pragma once

#include "net/PBNetworkWrapper.h"
#include "records/gs_message.h"

// Asks the server for something: the command, where its body goes in the envelope, and the body.
//
//     SendRequest(GSProto::CMD_FOLLOW, &GSProto::CSMessage::csFollow, {.bIsFollow = true, .strUUID = player});
template <class Body>
void SendRequest(int command, RecordRef<Body> GSProto::CSMessage::*place, Body body)
{
	GSProto::CSMessage message{.iCmd = command};
	message.*place = std::move(body);
	PBNetworkWrapper::SendData(message);
}

// For the many commands that need no body.
inline void SendRequest(int command)
{
	PBNetworkWrapper::SendData({.iCmd = command});
}
