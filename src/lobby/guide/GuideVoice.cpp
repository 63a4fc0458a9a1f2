#include "lobby/guide/GuideVoice.h"

#include "config/QVAudioSgl.h"
#include "config/SoundManager.h"

float guideVoice::Say(int row)
{
	const auto &line = SoundManager::GetInstance().GetGuideSoundItem(row);
	if (!line)
		return 0;
	QVAudioSgl::GetInstance().PlayVoice(line->mAudioID);
	return line->mAudioTime;
}

void guideVoice::BeQuiet()
{
	if (const Ref<QVAudioSgl> audio = QVAudioSgl::GetInstanceWithoutCreate())
		audio->StopPlayVoice();
}
