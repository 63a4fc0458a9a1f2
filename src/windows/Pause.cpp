#include "windows/Pause.h"

#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"

#include <algorithm>

namespace {
PerRun<double> lastSight;
}

double Pause::Length()
{
	return std::min(Input::Rest(), Time::Real() - *lastSight);
}

bool Pause::IsOn()
{
	return Length() >= Short && Input::IsHandAtRest();
}

void Pause::End()
{
	lastSight = Time::Real();
}
