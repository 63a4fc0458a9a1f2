#include "ui/SampleTipsSgl.h"

#include "core/QVAudioSgl.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(SampleTipsSgl)

void SampleTipsSgl::Open(const std::string &text, TipsType type, float seconds, const std::string &subtitle)
{
	if (type != TipsType::Normal)
		QVAudioSgl::GetInstance().PlayUISoundEffect(
			type == TipsType::Good ? enSound::KEY_UI_BUY : enSound::KEY_GUIDE_Prohibit);
	TileMapSampleTipsSgl::Hidden(); // it has the same place
	if (Ref<SampleTipsScript> toast = UIWindowSgl::Open())
		toast->SetDisplay(text, seconds, type, subtitle);
}
