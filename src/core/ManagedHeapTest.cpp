#include "core/ManagedHeapTest.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/input/Touches.h"

#include <malloc.h>

DESCRIBE(ManagedHeapTest, arraysize, arraysize_frame)

namespace {
void LogMemory()
{
	const struct mallinfo2 memory = mallinfo2();
	auto megabytes = [](std::size_t bytes) { return ToText(bytes / double(1 << 20), "0.0"); };
	LogInfo("memory in MB: used " + megabytes(memory.uordblks + memory.hblkhd) + ", free " +
			megabytes(memory.fordblks) + ", in all " + megabytes(memory.arena + memory.hblkhd));
}
}

void ManagedHeapTest::OnFrame()
{
	const bool isSmall = Input::IsPressed('u'), isLarge = Input::IsPressed('a'), isOver = Input::IsPressed('b');
	if (!isSmall && !isLarge && !isOver)
		return;
	if (isSmall || isLarge)
		taken.assign(isSmall ? arraysize : arraysize_frame, '\0');
	if (isSmall || isOver)
		GiveBack();
	LogMemory();
}

void ManagedHeapTest::GiveBack()
{
	taken = {};
	taken.shrink_to_fit();
	malloc_trim(0);
}
