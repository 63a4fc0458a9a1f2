#include "core/EffectTimeScript.h"

#include "engine/Object.h"
#include "engine/Time.h"

DESCRIBE(EffectTimeScript, mEffectTime)

void EffectTimeScript::OnFrame()
{
	if (currentTime < mEffectTime)
		currentTime += Time::Delta();
	else
		GetObject().SetActive(false);
}
