#include "core/EditorFrameRate.h"

#include "engine/Program.h"

DESCRIBE(EditorFrameRate)

void EditorFrameRate::OnCreated()
{
	SetFrameRate(30);
}
