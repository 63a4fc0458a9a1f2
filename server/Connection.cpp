#include "server/Connection.h"

#include "engine/Log.h"
#include "records/gs_login.h"
#include "records/gs_message.h"

#include <boost/asio/write.hpp>

#include <chrono>
#include <utility>

using boost::system::error_code;

namespace {
constexpr std::chrono::seconds LongestSilence(60);
constexpr std::size_t MostWaiting = 8'000'000; // bytes
}

Connection::Connection(Server &server, boost::asio::ip::tcp::socket socket)
	: mServer(server), mSocket(std::move(socket))
{
	error_code ignored;
	// Otherwise an answer would wait until the client has acknowledged the one before.
	mSocket.set_option(boost::asio::ip::tcp::no_delay(true), ignored);
}

void Connection::Open()
{
	mDeadline.expires_after(LongestSilence);
	mDeadline.async_wait([self = shared_from_this()](error_code error) {
		if (!error && self->account.empty())
			self->Close();
	});
	Receive();
}

void Connection::Receive()
{
	mSocket.async_read_some(boost::asio::buffer(mBytes),
		[self = shared_from_this()](error_code error, std::size_t count) { self->OnReceived(error, count); });
}

void Connection::OnReceived(error_code error, std::size_t count)
{
	if (error)
		return Close();
	mReader.Push({mBytes.data(), count});
	try {
		while (!mIsClosing) {
			auto request = mReader.Next();
			if (!request)
				return Receive();
			mServer.Answer(*this, *request);
		}
	} catch (const std::exception &error) {
		// Nobody can tell any more where the next message begins.
		Complain(error.what());
		CloseWhenSent();
	}
}

void Connection::Send(const GSProto::SCMessage &message)
{
	std::string frame = "  " + Encode(message);
	if (!CloseFrame(frame))
		return Complain("answer " + std::to_string(message.iCmd) + " is too long for a frame");
	mWaiting += frame.size();
	if (mWaiting > MostWaiting)
		return Close(); // the client does not read
	mOutgoing.push_back(std::move(frame));
	if (mOutgoing.size() == 1)
		SendNext();
}

void Connection::Complain(const std::string &reason)
{
	LogError("a request without an answer: " + reason);
	GSProto::SCMessage message{.iCmd = GSProto::CMD_ERROR_MSG};
	message.scErrorMsg.Make().strErrorMsg = reason;
	message.scErrorMsg->iErrorCode = GSProto::en_ErrorCode_SYSERROR;
	Send(message);
}

void Connection::SendNext()
{
	boost::asio::async_write(mSocket, boost::asio::buffer(mOutgoing.front()),
		[self = shared_from_this()](error_code error, std::size_t) { self->OnSent(error); });
}

void Connection::OnSent(error_code error)
{
	mWaiting -= mOutgoing.front().size();
	mOutgoing.pop_front();
	if (!error && !mOutgoing.empty())
		SendNext();
	else if (error || mIsClosing)
		Close();
}

void Connection::CloseWhenSent()
{
	mIsClosing = true;
	if (mOutgoing.empty())
		Close();
}

void Connection::Close()
{
	mIsClosing = true;
	error_code ignored;
	mDeadline.cancel();
	mSocket.close(ignored);
	mServer.Forget(*this);
}
