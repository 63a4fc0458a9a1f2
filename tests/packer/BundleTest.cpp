#include "engine/Bundle.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {
class BundleFile : public testing::Test {
protected:
	void TearDown() override { std::filesystem::remove(file); }

	std::string Read()
	{
		std::ifstream in(file, std::ios::binary);
		return {std::istreambuf_iterator<char>(in), {}};
	}
	void Write(const std::string &bytes) { std::ofstream(file, std::ios::binary) << bytes; }

	std::filesystem::path file = testing::TempDir() + "bundle_of_a_test";
};
}

TEST_F(BundleFile, GivesBackWhatWasPackedInItsOrder)
{
	const std::string binary("\n\n\0\xff", 4);
	WriteBundle(file, {{"sea", {AssetKind::Clip, binary}}, {"UI/Message Box", {AssetKind::Template, "object A"}},
						  {"empty", {AssetKind::Bytes, ""}}});
	auto bundle = Bundle::Open(file);

	EXPECT_THAT(bundle->AssetNames(), ElementsAre("sea", "UI/Message Box", "empty"));
	EXPECT_THAT(bundle->AssetNames(AssetKind::Template), ElementsAre("UI/Message Box"));
	EXPECT_EQ(bundle->Load("sea")->bytes, binary);
	EXPECT_EQ(bundle->Load("empty")->bytes, "");
	EXPECT_FALSE(bundle->Load("../sea"));
	EXPECT_FALSE(bundle->Load("Sea"));
}

TEST_F(BundleFile, IsFoundWhileSomebodyHoldsItOpen)
{
	WriteBundle(file, {});
	auto bundle = Bundle::Open(file);
	EXPECT_EQ(Bundle::FindOpen("bundle_of_a_test"), bundle);
	bundle.reset();
	EXPECT_EQ(Bundle::FindOpen("bundle_of_a_test"), nullptr);
}

TEST_F(BundleFile, TellsWhatIsWrongWithABadFile)
{
	auto open = [this] { Bundle::Open(file)->Load("sea"); };
	EXPECT_THAT(open, ThrowsMessage<BundleError>(HasSubstr("bundle_of_a_test cannot be opened")));

	WriteBundle(file, {{"sea", {AssetKind::Clip, "waves"}}});
	const std::string whole = Read();
	struct {
		std::string bytes, message;
	} cases[] = {
		{"", "is no bundle"},
		{"fenro bundle 1\nclip 0 5", "damaged index"},
		{"fenro bundle 1\nclip 0 5 1 sea\n", "cut off in its index"},
		{"fenro bundle 1\nclip 18446744073709551615 5 1 sea\n\nwaves", "cut off before the end of sea"},
		{whole.substr(0, whole.size() - 1), "cut off before the end of sea"},
		{whole.substr(0, whole.size() - 1) + "z", "damaged at sea"},
	};
	for (const auto &bad : cases) {
		Write(bad.bytes);
		EXPECT_THAT(open, ThrowsMessage<BundleError>(HasSubstr(bad.message))) << bad.bytes;
	}
}

TEST(BundleTexts, ManifestAndAtlasSurviveAsText)
{
	auto manifest = BundleManifest::FromText(BundleManifest{{{"ui", {"ui_texture", "sound"}}, {"bin", {}}}}.ToText());
	EXPECT_THAT(manifest.bundles.at(0).dependencies, ElementsAre("ui_texture", "sound"));
	EXPECT_EQ(manifest.bundles.at(1).name, "bin");

	auto atlas =
		SpriteAtlas::FromText(SpriteAtlas{"atlas_ui", 2, {{"ic_event_03 (2)", 1, 2, 30, 40, 5, 6, 7, 8}}}.ToText());
	EXPECT_EQ(atlas.texture, "atlas_ui");
	EXPECT_EQ(atlas.sprites.at(0).name, "ic_event_03 (2)");
	EXPECT_EQ(atlas.sprites.at(0).bottom, 8);
}
