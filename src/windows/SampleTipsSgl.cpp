#include "windows/SampleTipsSgl.h"

#include "config/QVAudioSgl.h"
#include "engine/PerRun.h"

DESCRIBE(SampleTipsSgl)

void SampleTipsSgl::Open(
	const std::string &text, TipsType type, float seconds, const std::string &subtitle, const Ref<Object> &gameRoot)
{
	if (type != TipsType::Normal)
		QVAudioSgl::GetInstance().PlayUISoundEffect(
			type == TipsType::Good ? enSound::KEY_UI_BUY : enSound::KEY_GUIDE_Prohibit);
	TakePlace(&SampleTipsSgl::Hidden);
	if (Ref<SampleTipsScript> toast = UIWindowSgl::Open(gameRoot))
		toast->SetDisplay(text, seconds, type, subtitle);
}

void SampleTipsSgl::TakePlace(void (*hide)())
{
	static PerRun<void (*)()> hideLast = nullptr;
	if (hideLast && hideLast != hide)
		(*hideLast)();
	hideLast = hide;
}
