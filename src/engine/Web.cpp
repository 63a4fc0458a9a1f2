#include "engine/Web.h"

#include "engine/MainQueue.h"
#include "engine/Text.h"

#include <curl/curl.h>

#include <atomic>
#include <map>
#include <mutex>
#include <thread>

// The part of a request that the game holds. The network's thread only has a weak pointer to it: once this is
// destroyed, nobody waits for the answer.
struct WebRequest::Transfer {
	WebAnswer answer;
	bool isDone = false;
};

namespace {
constexpr long LongestSeconds = 60;
constexpr std::size_t LargestAnswer = 8 << 20;

using Asker = std::weak_ptr<WebRequest::Transfer>;

WebScript webScript;

void Finish(const Asker &asker, WebAnswer answer)
{
	auto request = asker.lock();
	if (!request)
		return;
	request->answer = std::move(answer);
	request->isDone = true;
}

void AskWebScript(const Asker &asker, const WebQuery &query)
{
	CallOnMain([asker, query] {
		std::optional<WebAnswer> answer = webScript ? webScript(query) : WebAnswer{.error = "the script has gone"};
		if (answer)
			Finish(asker, std::move(*answer));
		else if (!asker.expired())
			AskWebScript(asker, query);
	});
}

// One request on the network thread.
class Download {
public:
	Download(const WebQuery &query, Asker asker) : mAsker(std::move(asker)), mCurl(curl_easy_init())
	{
		curl_easy_setopt(mCurl, CURLOPT_URL, query.address.c_str());
		if (IsOfThisMachine(query.address))
			curl_easy_setopt(mCurl, CURLOPT_PROXY, ""); // the desktop's proxy cannot reach this machine
		curl_easy_setopt(mCurl, CURLOPT_PROTOCOLS_STR, "http,https");
		curl_easy_setopt(mCurl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
		curl_easy_setopt(mCurl, CURLOPT_FOLLOWLOCATION, 1L);
		curl_easy_setopt(mCurl, CURLOPT_MAXREDIRS, 5L);
		curl_easy_setopt(mCurl, CURLOPT_TIMEOUT, LongestSeconds);
		curl_easy_setopt(mCurl, CURLOPT_ACCEPT_ENCODING, "");
		curl_easy_setopt(mCurl, CURLOPT_ERRORBUFFER, mProblem);
		curl_easy_setopt(mCurl, CURLOPT_NOSIGNAL, 1L);
		// Without this, the end of a request may wait for a name server.
		curl_easy_setopt(mCurl, CURLOPT_QUICK_EXIT, 1L);
		curl_easy_setopt(mCurl, CURLOPT_WRITEDATA, this);
		curl_easy_setopt(mCurl, CURLOPT_WRITEFUNCTION, &Download::Receive);
		if (query.isPost)
			curl_easy_setopt(mCurl, CURLOPT_COPYPOSTFIELDS, Encode(query.form).c_str());
	}
	~Download() { curl_easy_cleanup(mCurl); }
	Download(const Download &) = delete;
	Download &operator=(const Download &) = delete;

	CURL *Handle() const { return mCurl; }
	bool IsAbandoned() const { return mAsker.expired(); }

	void End(CURLcode result)
	{
		long status = 0;
		curl_easy_getinfo(mCurl, CURLINFO_RESPONSE_CODE, &status);
		WebAnswer answer{int(status), ValidText(mText), ""};
		if (mIsTooLarge)
			answer.error = "the answer is too large";
		else if (result != CURLE_OK)
			answer.error = mProblem[0] ? mProblem : curl_easy_strerror(result);
		else if (status >= 400)
			answer.error = "the server answers with status " + std::to_string(status);
		CallOnMain([asker = mAsker, answer = std::move(answer)] {
			AnswerHasCome();
			Finish(asker, answer);
		});
	}

private:
	std::string Encode(const WebForm &form) const
	{
		std::string text;
		for (const auto &[name, value] : form) {
			text += text.empty() ? "" : "&";
			text += Escape(name) + "=" + Escape(value);
		}
		return text;
	}
	std::string Escape(const std::string &text) const
	{
		std::unique_ptr<char, decltype(&curl_free)> escaped(
			curl_easy_escape(mCurl, text.c_str(), text.size()), curl_free);
		return escaped.get();
	}

	static std::size_t Receive(const char *bytes, std::size_t, std::size_t size, Download *download)
	{
		download->mIsTooLarge = download->mText.size() + size > LargestAnswer;
		if (download->mIsTooLarge)
			return 0;
		download->mText.append(bytes, size);
		return size;
	}

	Asker mAsker;
	CURL *mCurl;
	std::string mText;
	bool mIsTooLarge = false;
	char mProblem[CURL_ERROR_SIZE] = "";
};

// The thread on which all requests run.
class Network {
public:
	Network() : mThread([this] { Run(); }) {}
	~Network()
	{
		mIsEnding = true;
		curl_multi_wakeup(mMulti);
		mThread.join();
		mDownloads.clear();
		curl_multi_cleanup(mMulti);
	}

	void Send(std::unique_ptr<Download> download)
	{
		{
			std::lock_guard lock(mMutex);
			mNew.push_back(std::move(download));
		}
		curl_multi_wakeup(mMulti);
	}

private:
	void Run()
	{
		while (!mIsEnding) {
			BeginNew();
			DropAbandoned();
			int running = 0;
			curl_multi_perform(mMulti, &running);
			EndFinished();
			const int longestWait = mDownloads.empty() ? 60000 : 500;
			curl_multi_poll(mMulti, nullptr, 0, longestWait, nullptr);
		}
	}

	void BeginNew()
	{
		std::lock_guard lock(mMutex);
		for (auto &download : mNew) {
			curl_multi_add_handle(mMulti, download->Handle());
			mDownloads[download->Handle()] = std::move(download);
		}
		mNew.clear();
	}

	void DropAbandoned()
	{
		std::erase_if(mDownloads, [this](const auto &entry) {
			if (!entry.second->IsAbandoned())
				return false;
			curl_multi_remove_handle(mMulti, entry.first);
			return true;
		});
	}

	void EndFinished()
	{
		int left = 0;
		while (CURLMsg *message = curl_multi_info_read(mMulti, &left)) {
			CURL *handle = message->easy_handle;
			const CURLcode result = message->data.result;
			curl_multi_remove_handle(mMulti, handle);
			mDownloads.at(handle)->End(result);
			mDownloads.erase(handle);
		}
	}

	CURLM *mMulti = curl_multi_init();
	std::mutex mMutex;
	std::vector<std::unique_ptr<Download>> mNew;
	std::map<CURL *, std::unique_ptr<Download>> mDownloads;
	std::atomic<bool> mIsEnding = false;
	std::thread mThread;
};

std::shared_ptr<WebRequest::Transfer> Send(const WebQuery &query)
{
	auto transfer = std::make_shared<WebRequest::Transfer>();
	if (webScript) {
		AskWebScript(transfer, query);
		return transfer;
	}
	static Network network;
	ExpectAnswers();
	network.Send(std::make_unique<Download>(query, transfer));
	return transfer;
}
}

bool IsOfThisMachine(std::string_view address)
{
	return address.starts_with("http://127.0.0.1:") || address.starts_with("http://localhost:");
}

bool WebRequest::IsDone() const
{
	return mTransfer && mTransfer->isDone;
}

const WebAnswer &WebRequest::Answer() const
{
	static const WebAnswer none;
	return mTransfer ? mTransfer->answer : none;
}

WebRequest WebGet(std::string_view address)
{
	return WebRequest(Send({std::string(address), false, {}}));
}

WebRequest WebPost(std::string_view address, const WebForm &form)
{
	return WebRequest(Send({std::string(address), true, form}));
}

void SetWebScript(WebScript newScript)
{
	webScript = std::move(newScript);
}
