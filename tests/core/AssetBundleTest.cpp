#include "core/AssetBundleMgr.h"
#include "core/DownLoadProgress.h"
#include "core/GameData.h"
#include "core/Resources.h"
#include "core/UISplashLoader.h"
#include "support/ShippedFiles.h"

using testing::DoubleNear;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A folder of shipped files with three small bundles.
class AssetBundles : public ShippedFiles {
protected:
	void SetUp() override
	{
		ShippedFiles::SetUp();
		Write("ui_texture", {});
		Write("bin", {{"item", {AssetKind::Bytes, "a table"}}});
		Write("ui", {{"ui/signin", {AssetKind::Template, "object SignIn\n\tobject Button : pieces/button"}},
						{"pieces/button", {AssetKind::Template, "object button"}},
						{"broken", {AssetKind::Template, "object Broken\n\tNoSuchClass"}}});
		WriteManifest({{"ui_texture", {}}, {"bin", {}}, {"ui", {"bin", "ui_texture"}}});
		WriteResources({{"CsvBin/en", {AssetKind::Bytes, "texts"}},
			{"UILogo", {AssetKind::Template, "object Logo\nobject Camera"}},
			{"UISplash", {AssetKind::Template, "object Splash"}}});
	}

	void Start()
	{
		AssetBundleMgr::InitlizeAssetBundle(
			[this](bool isGood, const std::string &file) { results.push_back(isGood ? "good" : file); },
			[this](const DownLoadProgress &progress) { reports.push_back(progress); });
	}

	std::vector<std::string> results;
	std::vector<DownLoadProgress> reports;
};

TEST_F(AssetBundles, OpenOneAFrameAndOnlyOnce)
{
	Start();
	EXPECT_EQ(reports.size(), 1u);
	World::Frame(0);
	EXPECT_FALSE(reports.back().bCompressFinish);
	EXPECT_THAT(results, IsEmpty());
	World::Frame(0);
	EXPECT_THAT(results, ElementsAre("good"));
	EXPECT_TRUE(reports.back().bCompressFinish);
	for (int i = 0; i < 3; i++)
		EXPECT_NEAR(reports.at(i).fProgress, (i + 1) * 100 / 3.0, 1e-4);

	Start();
	EXPECT_THAT(results, ElementsAre("good", "good"));
	EXPECT_TRUE(reports.at(3).bDownloadFinsih);
	EXPECT_FALSE(reports.at(3).bDownload);
	EXPECT_THAT(log, IsEmpty());
}

TEST_F(AssetBundles, AFileThatCannotBeOpenedFailsTheStartUntilItIsThere)
{
	for (const char *name : {"assetBundleManifest", "bin"}) {
		const auto file = folder / "Android" / name, away = folder / "away";
		std::filesystem::rename(file, away);
		Start();
		World::Frame(0);
		EXPECT_THAT(results, ElementsAre(name));
		EXPECT_THAT(log, ElementsAre(HasSubstr(name)));
		results.clear();
		log.clear();
		std::filesystem::rename(away, file);
	}
	Start();
	for (int i = 0; i < 3; i++)
		World::Frame(0);
	EXPECT_THAT(results, ElementsAre("good"));
}

TEST_F(AssetBundles, AnswerByNameWhateverCaseAndKind)
{
	Start();
	const std::string *table = AssetBundleMgr::GetAssetObject(BundleKind::Bin, "Item").Bytes();
	ASSERT_TRUE(table);
	EXPECT_EQ(*table, "a table");
	EXPECT_EQ(AssetBundleMgr::GetAssetObject(BundleKind::Ui, "iTEM").Bytes(), table) << "one cache serves all kinds";
	EXPECT_FALSE(AssetBundleMgr::GetAssetObject(BundleKind::Bin, "Item").Template());

	Ref<Object> window = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "UI/SignIn");
	ASSERT_TRUE(window) << "its bundle is opened before its turn";
	EXPECT_FALSE(window->IsTemplate());
	EXPECT_TRUE(window->Find("Button")) << "a template may begin with a copy of another";
	EXPECT_FALSE(AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Bin, "item"));
	EXPECT_THAT(log, IsEmpty());

	EXPECT_FALSE(AssetBundleMgr::GetAssetObject(BundleKind::Ui, "nothing"));
	EXPECT_FALSE(AssetBundleMgr::GetAssetObject(BundleKind::Ui, ""));
	EXPECT_FALSE(AssetBundleMgr::GetAssetObject(BundleKind(7), "item"));
	EXPECT_THAT(log, IsEmpty());
	EXPECT_EQ(AssetBundleMgr::GetAllTemplates("ui").size(), 2u);
	EXPECT_THAT(log, ElementsAre(HasSubstr("NoSuchClass")));
	EXPECT_THAT(AssetBundleMgr::GetAllTemplates("blocks"), IsEmpty());
	EXPECT_EQ(log.back(), "AssetBundle:blocks不存在!!");
}

TEST_F(AssetBundles, ResourcesAreThereBeforeTheBundlesAndKeepTheirCase)
{
	ASSERT_TRUE(Resources::Load("CsvBin/en").Bytes());
	EXPECT_EQ(*Resources::Load("CsvBin/en").Bytes(), "texts");
	EXPECT_FALSE(Resources::Load("csvbin/en"));

	EXPECT_TRUE(UISplashLoader::GetInstance().GetObject().Find("Splash"));
	ConnectGameData();
	LoadScene("UILogo");
	World::Frame(0);
	EXPECT_TRUE(FindObject("/Logo") && FindObject("/Camera"));
	EXPECT_THAT(log, IsEmpty());
}
