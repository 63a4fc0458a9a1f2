#include "login/UIAnnouncementScript.h"

#include "core/Coroutiner.h"
#include "engine/Log.h"
#include "engine/ui/Label.h"
#include "login/LoginManager.h"
#include "login/WebTexts.h"
#include "windows/UINetTipsSgl.h"

DESCRIBE(UIAnnouncementScript, mLabelDes, OnCloseClick)
DESCRIBE(UIAnnouncementSgl)

namespace {
Routine ShowNews(Component &, std::string address, Handler<> callback)
{
	const WebAnswer news = co_await AskForText(address);
	UINetTipsSgl::Hidden();
	if (news.error.empty() && !news.text.empty())
		UIAnnouncementSgl::Open(news.text, callback);
}
}

void UIAnnouncementScript::Open(const std::string &news, Handler<> callback)
{
	SetDisplay(news);
	onOKCallBack = std::move(callback);
	LogInfo("UIAnnouncementScript");
}

void UIAnnouncementScript::SetDisplay(const std::string &news)
{
	mLabelDes->SetText(news);
}

void UIAnnouncementScript::SetAnnouncement(Handler<> callback)
{
	const auto &document = LoginManager::GetInstance().mLoginJosnData;
	if (document && !document->news_url.empty())
		ShowNews(Coroutiner::Runner(), document->news_url, std::move(callback));
}

void UIAnnouncementScript::OnCloseClick()
{
	const Handler<> callback = std::exchange(onOKCallBack, {});
	UIAnnouncementSgl::Hidden();
	callback();
}

void UIAnnouncementSgl::Open(const std::string &news, Handler<> callback)
{
	if (Ref<UIAnnouncementScript> window = UIWindowSgl::Open())
		window->Open(news, std::move(callback));
}
