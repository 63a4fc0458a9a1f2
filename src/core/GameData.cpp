#include "core/GameData.h"

#include "core/AssetBundleMgr.h"
#include "core/Resources.h"
#include "engine/Bundle.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/TextureImage.h"
#include "engine/motion/AnimationClip.h"
#include "engine/trees/BehaviourTree.h"

namespace {
std::shared_ptr<Atlas> ReadSprites()
{
	const GameAsset places = Resources::Load("Sprites");
	if (!places.Bytes())
		return std::make_shared<Atlas>();
	const SpriteAtlas sprites = SpriteAtlas::FromText(*places.Bytes());
	const Texture sheet = Resources::Load(sprites.texture).Picture();
	UnpackAside(sheet);
	return std::make_shared<Atlas>(sprites, sheet);
}

const Atlas &Sprites()
{
	static PerRun<std::shared_ptr<Atlas>> sprites;
	if (!*sprites)
		sprites = ReadSprites();
	return **sprites;
}

std::optional<std::string> FindText(const std::string &path)
{
	const std::string *text = Resources::Load(path).Bytes();
	return text ? std::optional(*text) : std::nullopt;
}
}

void ConnectGameData()
{
	World::SetSceneSource([](std::string_view name) { return Resources::Load(name).Templates(); });
	Texture::SetSource([](std::string_view name) { return AssetBundleMgr::Find(name).Picture(); });
	AudioClip::SetSource([](std::string_view name) { return AssetBundleMgr::Find(name).Clip(); });
	AtlasSprite::SetSource([](std::string_view name) { return Sprites().Find(name); });
	AnimationClips::SetSource([](std::string_view name) { return FindText("clips/" + std::string(name)); });
	BehaviourTree::SetSource([](std::string_view name) { return FindText("trees/" + std::string(name)); });
}

void PrepareSprites()
{
	Sprites();
}
