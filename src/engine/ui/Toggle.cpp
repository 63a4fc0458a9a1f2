#include "engine/ui/Toggle.h"

#include "engine/Object.h"

#include <utility>

DESCRIBE(Toggle, changed, isOn, tick)

void Toggle::OnCreated()
{
	if (tick)
		tick->SetActive(isOn);
}

void Toggle::SetOn(bool newOn)
{
	if (std::exchange(isOn, newOn) == newOn)
		return;
	if (tick)
		tick->SetActive(isOn);
	changed.Call();
}
