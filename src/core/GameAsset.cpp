#include "core/GameAsset.h"

#include "core/AssetBundleMgr.h"
#include "engine/Bundle.h"
#include "engine/Log.h"
#include "engine/Template.h"

Ref<Object> GameAsset::Template() const
{
	std::vector<Ref<Object>> all = Templates();
	return all.empty() ? Ref<Object>() : all.front();
}

std::vector<Ref<Object>> GameAsset::Templates() const
{
	auto *templates = std::get_if<std::vector<Ref<Object>>>(&mContent);
	return templates ? *templates : std::vector<Ref<Object>>();
}

Texture GameAsset::Picture() const
{
	auto *picture = std::get_if<Texture>(&mContent);
	return picture ? *picture : Texture();
}

AudioClip GameAsset::Clip() const
{
	auto *clip = std::get_if<AudioClip>(&mContent);
	return clip ? *clip : AudioClip();
}

const std::string *GameAsset::Bytes() const
{
	auto *bytes = std::get_if<std::shared_ptr<const std::string>>(&mContent);
	return bytes ? bytes->get() : nullptr;
}

GameAsset GameAsset::Unpack(const std::string &name, Asset asset)
{
	GameAsset unpacked;
	if (asset.kind == AssetKind::Template) {
		try {
			unpacked.mContent = ReadTemplates(
				asset.bytes, name, [](std::string_view part) { return AssetBundleMgr::Find(part).Template(); });
		} catch (const std::exception &error) {
			LogError(error.what());
		}
	} else if (asset.kind == AssetKind::Texture) {
		if (Texture picture = Texture::FromFile(name, std::move(asset.bytes)))
			unpacked.mContent = std::move(picture);
	} else if (asset.kind == AssetKind::Clip) {
		if (AudioClip clip = AudioClip::FromFile(name, std::move(asset.bytes)))
			unpacked.mContent = std::move(clip);
	} else {
		unpacked.mContent = std::make_shared<const std::string>(std::move(asset.bytes));
	}
	return unpacked;
}
