#include "config/QVButtonSoundScript.h"

#include "config/QVAudioSgl.h"

DESCRIBE(QVButtonSoundScript, buttonSoundID)

void QVButtonSoundScript::TouchClicked()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(buttonSoundID);
}
