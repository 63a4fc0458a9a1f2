#include "ui/TileSampleTipsScript.h"

#include "engine/ui/Label.h"
#include "ui/TileMapSampleTipsSgl.h"
#include "ui/UIRichText.h"

DESCRIBE(TileSampleTipsScript, mContext, mSubtitle, mSpriteBg)

void TileSampleTipsScript::SetDisplay(const std::string &text, float seconds, const std::string &subtitle)
{
	constexpr Vec2 margin(60, 36);
	mSpriteBg->SetSize(mContext->Set(text, {1, 1, 1, 1}) + margin);
	if (IsCallPending<&TileSampleTipsScript::Finish>())
		return;
	mSubtitle->SetText(subtitle);
	CallLater<&TileSampleTipsScript::Finish>(seconds);
}

void TileSampleTipsScript::Finish()
{
	TileMapSampleTipsSgl::Hidden();
}
