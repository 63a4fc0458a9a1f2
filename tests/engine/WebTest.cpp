#include "engine/Web.h"

#include "engine/MainQueue.h"
#include "engine/World.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <map>
#include <thread>

using namespace std::string_literals;
using testing::HasSubstr;

namespace {
// A web server on this machine that gives each path its own raw answer, one connection after another.
class Server {
public:
	Server()
	{
		setenv("http_proxy", "http://127.0.0.1:9", 1); // no proxy is there: requests to this machine need none
		sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
		socklen_t size = sizeof(place);
		bind(mSocket, reinterpret_cast<sockaddr *>(&place), size);
		listen(mSocket, 8);
		getsockname(mSocket, reinterpret_cast<sockaddr *>(&place), &size);
		address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
		mThread = std::thread([this] { Serve(); });
	}
	~Server()
	{
		shutdown(mSocket, SHUT_RDWR);
		mThread.join();
		close(mSocket);
	}

	std::string address;
	std::string lastRequest;
	std::map<std::string, std::string> answers;

private:
	void Serve()
	{
		for (int client; (client = accept(mSocket, nullptr, nullptr)) >= 0; close(client)) {
			std::string request;
			char bytes[4096];
			while (!IsWhole(request)) {
				ssize_t size = recv(client, bytes, sizeof(bytes), 0);
				if (size <= 0)
					break;
				request.append(bytes, size);
			}
			lastRequest = request;
			const auto path = request.substr(request.find(' ') + 1);
			const std::string &answer = answers[path.substr(0, path.find(' '))];
			send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
		}
	}
	static bool IsWhole(const std::string &request)
	{
		auto end = request.find("\r\n\r\n");
		auto length = request.find("Content-Length: ");
		return end != request.npos &&
			   (length == request.npos || request.size() >= end + 4 + std::stoi(request.substr(length + 16)));
	}

	int mSocket = socket(AF_INET, SOCK_STREAM, 0);
	std::thread mThread;
};

std::string Page(const std::string &status, const std::string &text, const std::string &headers = "")
{
	return "HTTP/1.1 " + status + "\r\nConnection: close\r\n" + headers + "\r\n" + text;
}

// Waits for the answer, and runs the main queue meanwhile.
const WebAnswer &Await(const WebRequest &request)
{
	const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
	while (!request.IsDone() && std::chrono::steady_clock::now() < end) {
		RunMainQueue();
		std::this_thread::yield();
	}
	return request.Answer();
}

struct Reader : Component {
	Routine Read()
	{
		const WebAnswer answer = co_await WebGet("http://start/version");
		text = answer.text;
	}
	std::string text;
	DESCRIBED(Reader, Component)
};
DESCRIBE(Reader)
}

TEST(Web, FetchesPagesSeveralAtOnce)
{
	Server server;
	server.answers = {
		{"/start.json?time=1", Page("200 OK", "{\"version\": \"\xFF\"}")},
		{"/gone", Page("404 Not Found", "nothing here")},
		{"/moved", Page("302 Found", "", "Location: /start.json?time=1\r\n")},
		{"/news", Page("200 OK", "news")},
	};
	const WebRequest page = WebGet(server.address + "/start.json?time=1");
	const WebRequest gone = WebGet(server.address + "/gone");
	const WebRequest moved = WebGet(server.address + "/moved");
	EXPECT_FALSE(page.IsDone());
	EXPECT_EQ(Await(page).text, "{\"version\": \"\uFFFD\"}");
	EXPECT_EQ(page.Answer().error, "");
	EXPECT_EQ(Await(gone).status, 404);
	EXPECT_EQ(gone.Answer().text, "nothing here");
	EXPECT_THAT(gone.Answer().error, HasSubstr("404"));
	EXPECT_EQ(Await(moved).text, page.Answer().text);

	EXPECT_EQ(Await(WebPost(server.address + "/news", {{"lang", "KEY_EN"}, {"a b", "ü&="}})).text, "news");
	EXPECT_THAT(server.lastRequest, testing::StartsWith("POST /news "));
	EXPECT_THAT(server.lastRequest, testing::EndsWith("\r\n\r\nlang=KEY_EN&a%20b=%C3%BC%26%3D"));
}

TEST(Web, WhatGoesWrongIsAnErrorText)
{
	Server server;
	server.answers = {
		{"/huge", Page("200 OK", std::string(9 << 20, 'a'))},
		{"/file", Page("302 Found", "", "Location: file:///etc/hostname\r\n")},
		{"/cut", Page("200 OK", "half", "Content-Length: 8\r\n")},
	};
	EXPECT_THAT(Await(WebGet(server.address + "/huge")).error, HasSubstr("too large"));
	for (const std::string &address : {server.address + "/file", server.address + "/cut", server.address + "/empty",
			 "http://127.0.0.1:1/"s, "file:///etc/hostname"s, "no address"s, ""s})
		EXPECT_NE(Await(WebGet(address)).error, "") << address;
}

TEST(Web, AScriptTakesThePlaceOfTheNetwork)
{
	bool isAnswering = false;
	int asked = 0;
	SetWebScript([&](const WebQuery &query) -> std::optional<WebAnswer> {
		asked++;
		if (!isAnswering)
			return {};
		return WebAnswer{200, "from " + query.address, ""};
	});
	Reader &reader = NewObject("one").Add<Reader>();
	Reader &gone = NewObject("two").Add<Reader>();
	reader.Read();
	gone.Read();
	World::Frame(0.1f);
	EXPECT_EQ(reader.text, "");
	DestroyNow(Ref<Component>(gone));
	World::Frame(0.1f);

	asked = 0;
	isAnswering = true;
	World::Frame(0.1f);
	EXPECT_EQ(reader.text, "from http://start/version");
	EXPECT_EQ(asked, 1); // a component that has gone asks no more
	World::End();
	SetWebScript({});
}
