#include "core/GameData.h"

#include "core/AssetBundleMgr.h"
#include "core/Resources.h"
#include "engine/Bundle.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "engine/draw/Atlas.h"

namespace {
std::shared_ptr<Atlas> ReadSprites()
{
	const GameAsset places = Resources::Load("Sprites");
	if (!places.Bytes())
		return std::make_shared<Atlas>();
	const SpriteAtlas sprites = SpriteAtlas::FromText(*places.Bytes());
	return std::make_shared<Atlas>(sprites, Resources::Load(sprites.texture).Picture());
}

const AtlasSprite *FindSprite(std::string_view name)
{
	static PerRun<std::shared_ptr<Atlas>> sprites;
	if (!*sprites)
		sprites = ReadSprites();
	return (*sprites)->Find(name);
}
}

void ConnectGameData()
{
	World::SetSceneSource([](std::string_view name) { return Resources::Load(name).Templates(); });
	Texture::SetSource([](std::string_view name) { return AssetBundleMgr::Find(name).Picture(); });
	AudioClip::SetSource([](std::string_view name) { return AssetBundleMgr::Find(name).Clip(); });
	AtlasSprite::SetSource(FindSprite);
}
