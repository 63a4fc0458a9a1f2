#include "windows/SampleTipsScript.h"

#include "engine/Object.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "windows/SampleTipsSgl.h"
#include "windows/WindowLook.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SampleTipsScript, mContext, mSubtitle)

namespace {
// Returns green, white or red, each light enough for the dark brown background.
Color ColorOf(TipsType type)
{
	switch (type) {
	case TipsType::Good:
		return {0.76f, 0.98f, 0.4f, 1};
	case TipsType::Normal:
		return {1, 1, 1, 1};
	case TipsType::Warn:
		break;
	}
	return {1, 0.66f, 0.55f, 1};
}

constexpr float Widest = 600, OverBoard = 120, BelowWindow = 33, FromEdge = 2, Rise = 30;
}

void SampleTipsScript::SetDisplay(const std::string &text, float seconds, TipsType type, const std::string &subtitle)
{
	mContext->SetText(text);
	mContext->SetWidth(0); // as wide as the text, to cover little of the garden
	if (mContext->Width() > Widest)
		mContext->SetWidth(Widest);
	mContext->color = ColorOf(type);
	mSubtitle->SetText(subtitle);
	// The text stands at the foot of the topmost window, where it covers none of the window's rows, and never reaches
	// below the edge of the screen.
	const Rect paper = Widget::AreaOfAll(mContext->GetObject());
	const float scale = GetObject().LocalScale().y; // larger on an upright screen
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	const Object &place = *GetObject().Parent();
	const float edge = root ? place.ToLocal(root->GetObject(), root->ScreenArea()).bottom + FromEdge : 0;
	const float lowest = edge - paper.bottom * scale;
	const std::optional<Rect> window = windowLook::AreaOfTop(place);
	if (const Ref<PositionTween> rise = GetObject().Get<PositionTween>()) {
		rise->to.y = window ? std::max(window->bottom - BelowWindow - paper.top * scale, lowest) : OverBoard;
		// A line that follows another one in the same place does not rise anew: with quick taps its dark band would
		// flash.
		const float now = GetObject().LocalPosition().y;
		const bool isThere = IsCallPending<&SampleTipsScript::Finish>() && std::abs(now - rise->to.y) <= Rise;
		rise->from.y = isThere ? now : rise->to.y - Rise;
		rise->Restart();
	}
	CancelCalls<&SampleTipsScript::Finish>();
	CallLater<&SampleTipsScript::Finish>(seconds);
}

void SampleTipsScript::SetContext(const std::string &text)
{
	mContext->SetText(text);
}

const std::string &SampleTipsScript::Context() const
{
	return mContext->Text();
}

void SampleTipsScript::Finish()
{
	SampleTipsSgl::Hidden();
}
