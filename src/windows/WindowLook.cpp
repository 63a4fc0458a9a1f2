#include "windows/WindowLook.h"

#include "engine/Colored.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Widget.h"
#include "windows/Dusk.h"
#include "windows/UIRootCacheManager.h"
#include "windows/UIWindowSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr float FaintBackdrop = 0.1f;

// Returns the window itself. For an older window `mObj` is its opener, which is an object of its own.
Ref<Object> WindowOf(const Func &func)
{
	const Ref<WindowOpener> opener = func.mObj ? func.mObj->Get<WindowOpener>() : nullptr;
	return opener ? opener->Window() : func.mObj;
}

Ref<Widget> BackdropOf(const Func &func)
{
	const Ref<Object> window = WindowOf(func);
	const Ref<Object> mask = window ? window->Find("SpriteMask") : nullptr;
	return mask ? mask->Get<Widget>() : nullptr;
}

// Whether a component shows something, or changes how all below it is shown.
bool IsSeen(const Component &part)
{
	return dynamic_cast<const Colored *>(&part) || part.GetDescription().GetCallbacks().drawBelow;
}

// Destroys all components that are not seen, except the animator that moves the whole window.
void LeavePicture(const Object &window, const Animator &whole)
{
	std::vector<Ref<Component>> others;
	for (const auto &part : window.Components())
		if (!IsSeen(*part) && part.get() != &whole)
			others.push_back(part.get());
	for (const Ref<Component> &part : others)
		DestroyNow(part);
	for (const Ref<Object> &child : window.Children())
		LeavePicture(*child, whole);
}

// The lowest backdrop is dark, and those over it faint. The market fills the screen, so it does not count; nor does a
// window that is hidden by the next one.
void ShowBackdrops(const std::vector<Func> &open)
{
	bool isDark = false;
	for (std::size_t i = 0; i < open.size(); i++) {
		const Ref<Widget> backdrop = BackdropOf(open[i]);
		if (!backdrop)
			continue;
		backdrop->SetAlpha(isDark ? FaintBackdrop : open[i].mBackdrop);
		const bool isHidden = i + 1 < open.size() && open[i + 1].isHideBottom;
		isDark = isDark || (!isHidden && open[i].mFunc != enFuncName_FenroMarket);
	}
}

// Hides a tag beside the board below a window, as it would stick out. Its time stands still meanwhile.
void HideTag(const Object &tag, bool isCovered)
{
	if (const Ref<Animator> time = tag.Get<Animator>())
		time->SetEnabled(!isCovered);
	const Ref<Object> root = tag.Find("Root");
	if (const Ref<Dusk> dusk = root ? root->Get<Dusk>() : nullptr) // none in a scene that ends
		dusk->FallToNight();
}

void ShowCovered(const std::vector<Func> &open)
{
	bool isCovered = false;
	for (const Func &func : std::views::reverse(open))
		if (const Ref<Object> window = WindowOf(func)) {
			windowLook::Cover(*window, isCovered);
			const WindowRow *row = FindWindow(func.mFunc);
			if (row && row->turn == WindowTurn::Beside)
				HideTag(*window, isCovered);
			else // tags lie side by side
				isCovered = isCovered || window->Find("Root/Frame");
		}
}
}

void windowLook::Remember(Func &window)
{
	if (const Ref<Widget> backdrop = BackdropOf(window))
		window.mBackdrop = backdrop->Alpha();
}

void windowLook::Show(const std::vector<Func> &open)
{
	ShowBackdrops(open);
	ShowCovered(open);
}

// The ribbon and the cross stand out over the rim of a window, and would be seen behind the next one.
void windowLook::Cover(const Object &window, bool isCovered)
{
	for (const char *name : {"Root/Frame/Title", "Root/Frame/Close"}) {
		const Ref<Object> part = window.Find(name);
		if (const Ref<Widget> widget = part ? part->Get<Widget>() : nullptr)
			widget->SetAlpha(!isCovered);
	}
	if (const Ref<Object> root = window.Find("Root"))
		root->GetOrAdd<Dusk>().Fall(isCovered);
}

void windowLook::Restore(const Func &window)
{
	if (const Ref<Widget> backdrop = BackdropOf(window))
		backdrop->SetAlpha(window.mBackdrop);
}

std::optional<Rect> windowLook::AreaOfTop(const Object &place)
{
	const UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
	const std::optional<Func> top = windows.IsWindowOpen() ? windows.Peek() : std::nullopt;
	const Ref<Object> window = top ? WindowOf(*top) : nullptr;
	const Ref<Object> root = window ? window->Find("Root") : nullptr;
	const Ref<Object> frame = root ? root->Find("Frame") : nullptr;
	const Ref<Widget> paper = frame ? frame->Get<Widget>() : nullptr;
	if (!paper)
		return {};
	Rect area = paper->LocalArea();
	const Ref<Object> title = frame->Find("Title");
	if (const Ref<Widget> ribbon = title && title->IsActive() ? title->Get<Widget>() : nullptr)
		area.top = std::max(area.top, title->LocalPosition().y + ribbon->LocalArea().top);
	// A main button hangs over the rim.
	for (const Ref<Object> &part : frame->Children())
		if (part->IsActive() && part->Get<Button>())
			if (const Ref<Widget> button = part->Get<Widget>())
				area.bottom = std::min(area.bottom, part->LocalPosition().y + button->LocalArea().bottom);
	// The area that the window will have once it is open: until then it grows, and so do its buttons.
	area = root->ToLocal(*frame, area);
	area.bottom += root->LocalPosition().y;
	area.top += root->LocalPosition().y;
	return place.ToLocal(*window, area);
}

void windowLook::FadeAway(const Ref<Object> &window)
{
	constexpr std::string_view leaving = "CloseWindow"; // the closing animation; message boxes play it themselves
	constexpr float time = 0.15f;
	const Ref<Animator> look = window ? window->Get<Animator>() : nullptr;
	if (!look || !window->IsActiveInHierarchy() || !look->HasState(leaving) || look->State() == leaving)
		return DestroyNow(window);
	LeavePicture(*window, *look);
	window->SetName("Leaving");
	look->Play(leaving);
	DestroyLater(window, time);
}
