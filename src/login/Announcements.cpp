#include "login/Announcements.h"

#include "config/enLanguage.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "login/StartBox.h"
#include "login/UILogo.h"
#include "ui/UIMessageBoxSgl.h"

#include <algorithm>

DESCRIBE(Announcements)

namespace {
int TroubleText(Preferences::Trouble trouble)
{
	switch (trouble) {
	case Preferences::Trouble::ReadFromCopy:
		return startText::NotesFromCopy;
	case Preferences::Trouble::Lost:
		return startText::NotesLost;
	case Preferences::Trouble::Locked:
		return startText::NotesLocked;
	case Preferences::Trouble::DiskFull:
		return startText::DiskFull;
	case Preferences::Trouble::NotWritten:
		return startText::NotesNotWritten;
	case Preferences::Trouble::None:
		break;
	}
	return 0;
}
}

void Announcements::Add(Announcement announcement)
{
	auto known = std::ranges::find(mWaiting, announcement.text, &Announcement::text);
	if (known == mWaiting.end())
		mWaiting.push_back(std::move(announcement));
	else
		*known = std::move(announcement);
}

bool Announcements::Withdraw(const OnEventCallBack &answer)
{
	const auto question = std::ranges::find(mWaiting, answer, &Announcement::answer);
	if (question == mWaiting.end())
		return false;
	if (question == mWaiting.begin() && startBox::IsOpen(Bind<&Announcements::OnAnswer>(this)))
		UIMessageBoxSgl::PopHidden();
	mWaiting.erase(question);
	return true;
}

void Announcements::OnFrame()
{
	if (const int text = TroubleText(Preferences::TakeTrouble()))
		Add({.text = text});
	const bool isAtStart = bool(UILogo::GetInstanceWithoutCreate());
	auto next = std::ranges::find_if(mWaiting, [&](const Announcement &each) { return !isAtStart || each.holdsRoad; });
	if (next == mWaiting.end() || UIMessageBoxSgl::GetOpen() || !FindObject("UIRootCache"))
		return;
	std::rotate(mWaiting.begin(), next, next + 1);
	Show(mWaiting.front());
}

void Announcements::Show(const Announcement &announcement)
{
	const OnEventCallBack callback = Bind<&Announcements::OnAnswer>(this);
	if (announcement.left)
		startBox::Ask(announcement.text, announcement.left, announcement.right, callback);
	else
		startBox::Tell(announcement.text, enLanguage::KEY_GIFT_AD_8_NAME, callback);
}

void Announcements::OnAnswer(enClickType button)
{
	UIMessageBoxSgl::PopHidden();
	if (mWaiting.empty())
		return;
	const OnEventCallBack answer = std::move(mWaiting.front().answer);
	mWaiting.pop_front();
	if (answer)
		answer(button);
}
