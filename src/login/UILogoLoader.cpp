#include "login/UILogoLoader.h"

#include "core/Resources.h"
#include "engine/World.h"

DESCRIBE(UILogoLoader)

void UILogoLoader::OnCreated()
{
	AddChild(GetObject(), Resources::Load("UILogoRoot").Template());
}
