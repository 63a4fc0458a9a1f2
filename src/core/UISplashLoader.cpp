#include "core/UISplashLoader.h"

#include "core/Resources.h"
#include "engine/World.h"

DESCRIBE(UISplashLoader)

void UISplashLoader::OnCreated()
{
	AddChild(GetObject(), Resources::Load("UISplash").Template());
}
