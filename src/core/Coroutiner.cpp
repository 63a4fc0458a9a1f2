#include "core/Coroutiner.h"

#include "core/QVMonoSignleton.h"
#include "engine/World.h"

namespace {
class RoutineRunner : public QVMonoSignleton<RoutineRunner> {
	DESCRIBED(RoutineRunner, Component)
};
DESCRIBE(RoutineRunner)
}

Component &Coroutiner::Runner()
{
	return RoutineRunner::GetInstance();
}

void Coroutiner::ClearCoroutine()
{
	RoutineRunner::DestroyInstance();
}
