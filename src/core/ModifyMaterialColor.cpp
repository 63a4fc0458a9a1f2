#include "core/ModifyMaterialColor.h"

#include "engine/Object.h"
#include "engine/Renderer.h"

DESCRIBE(ModifyMaterialColor, mColor)

void ModifyMaterialColor::OnFrame()
{
	if (Ref<Renderer> renderer = GetObject().Get<Renderer>())
		renderer->material.SetColor("_Color", mColor);
}
