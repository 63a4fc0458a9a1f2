#include "core/QVButtonSoundScript.h"

#include "core/QVAudioSgl.h"

DESCRIBE(QVButtonSoundScript, buttonSoundID)

void QVButtonSoundScript::TouchClicked()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(buttonSoundID);
}
