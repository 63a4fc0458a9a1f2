#include "sandbox/StepFrameRate.h"

#include "engine/Program.h"
#include "engine/Time.h"

#include <cmath>

DESCRIBE(StepFrameRate)

void StepFrameRate::OnCreated()
{
	SetFrameRate(int(std::lround(1 / Time::FixedStep)));
}
