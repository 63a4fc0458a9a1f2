#include "packer/Packer.h"
#include "engine/Bundle.h"
#include "packer/Source.h"
#include "records/qv_element.h"
#include "records/qv_text.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {
// The smallest content that the packer accepts. Each test changes or adds files.
const std::map<std::string, std::string> least = {
	{"pictures/all.txt", "icon ic_gold 8 8\n\tbox 0 0 8 8 fill #ffcc00\nsprite frame 12 12 border 4\n"
						 "\tbox 0 0 12 12 fill #000000\n"},
	{"sounds/all.txt", "instrument bell\nsound click\n\tbell C5 for 0.01\n"},
	{"maps/home.txt", "map home 3 1\nopen 101\nplace . area 101\nplace ~ land 150\nthing f 601\n"
					  "places\n\t..~\nthings\n\tf..\n"},
	{"texts/en.csv", "mID,mValue\n1,Yes\n2,\"{0}, no\"\n"},
	{"texts/zh.csv", "mID,mValue\n1,是\n"},
	{"tables/Localization.csv", "mID,mLanguage\n2,en\n1,zh\n"},
	{"tables/Global.csv", "mID,mValue1\n85,2\n375,1\n378,1\n379,9999\n"},
	{"tables/Achievement.csv", "mAchievementID\n"},
	{"tables/Exp.csv", "mID,mPlayerExp\n1,100\n"},
	{"tables/Item.csv", "mID,mSmallArtID,mDiamondPrice\n1007,ic_gold,0.1\n"},
	{"tables/Shop.csv", "mID\n"},
	{"tables/DiamondToGold.csv", "mID\n"},
	{"tables/Element.csv", "mBlockID,mTypeId,mNextId\n601,1,602\n602,1,\n"},
	{"tables/Sound.csv", "mID,mValue\n2,click\n"},
	{"tables/empty.txt", "ElementProduce PetRewards ParkRewards SignIn TimeToDiamond ActivityTime\n"},
	{"tables/Store.csv", "mID,mOrderID\na.pack1,1\n"},
	{"blocks/all.txt", "object A\n\tOrientedBlock\n\t\tm_blockID = 601\n"
					   "object B\n\tOrientedBlock\n\t\tm_blockID = 602\n"
					   "object C\n\tOrientedBlock\n\t\tm_blockID = 101\n"},
};

class Packing : public testing::Test {
protected:
	void SetUp() override
	{
		for (const auto &[file, text] : least)
			Write(file, text);
	}
	void TearDown() override { std::filesystem::remove_all(folder); }

	void Write(const std::string &file, const std::string &text)
	{
		std::filesystem::create_directories((folder / "content" / file).parent_path());
		std::ofstream(folder / "content" / file, std::ios::binary) << text;
	}
	void Pack() { packer::Pack(folder / "content", folder / "data"); }
	std::string Load(const std::string &archive, const std::string &asset)
	{
		return Bundle::Open(folder / "data" / archive)->Load(asset).value().bytes;
	}

	std::filesystem::path folder = testing::TempDir() + "packing" + std::to_string(getpid());
};
}

TEST_F(Packing, PutsEverythingWhereTheGameLooksForIt)
{
	Pack();
	auto manifest = BundleManifest::FromText(Load("Android/assetBundleManifest", "assetBundleManifest"));
	for (const auto &bundle : manifest.bundles)
		EXPECT_TRUE(std::filesystem::exists(folder / "data/Android" / bundle.name)) << bundle.name;
	EXPECT_THAT(Load("Android/ui_texture", "ic_gold"), HasSubstr("WEBP"));
	EXPECT_THAT(Load("Android/sound", "click"), HasSubstr("WAVE"));

	auto elements = Decode<QVGame::Element>(Load("Android/bin", "element"));
	ASSERT_EQ(elements.mSzDataList.size(), 2u);
	EXPECT_EQ(elements.mSzDataList[0]->mNextId, 602);
	EXPECT_EQ(Load("Android/bin", "elementproduce"), "");
	EXPECT_EQ(Decode<QVGame::Language>(Load("Resources", "CsvBin/en")).mSzDataList[1]->mValue, "{0}, no");

	// A text without a translation is taken from the English file.
	EXPECT_EQ(Decode<QVGame::Language>(Load("Resources", "CsvBin/zh")).mSzDataList[1]->mValue, "{0}, no");

	// The map is drawn as the player sees it, with the first column on the right.
	EXPECT_EQ(Load("Maps", "home/elements"), "0,0,601");
	EXPECT_EQ(Load("Maps", "home/land"), "150,0,0");
	EXPECT_EQ(Load("Maps", "home/open"), "101");

	auto sprites = SpriteAtlas::FromText(Load("Resources", "Sprites"));
	ASSERT_EQ(sprites.sprites.size(), 2u);
	EXPECT_EQ(sprites.sprites[1].width, 12 * sprites.scale);
	EXPECT_EQ(sprites.sprites[1].left, 4 * sprites.scale);
}

TEST_F(Packing, ATableGoesOnInOtherFiles)
{
	Write("tables/Element.more.csv", "mBlockID,mGainExp\n602,3\n603,8\n");
	Write("texts/en.more.csv", "mID,mValue\n3,Later\n");
	Write("blocks/more.txt", "object D\n\tOrientedBlock\n\t\tm_blockID = 603\n");
	Pack();
	auto elements = Decode<QVGame::Element>(Load("Android/bin", "element"));
	ASSERT_EQ(elements.mSzDataList.size(), 3u);
	EXPECT_EQ(elements.mSzDataList[1]->mTypeId, 1);
	EXPECT_EQ(elements.mSzDataList[1]->mGainExp, 3);
	EXPECT_EQ(elements.mSzDataList[2]->mBlockID, 603);
	EXPECT_EQ(Decode<QVGame::Language>(Load("Resources", "CsvBin/en")).mSzDataList[2]->mValue, "Later");
}

TEST_F(Packing, TheBinAsksForWhatIsWorthFiftyGold)
{
	Write("tables/Element.csv", "mBlockID,mBlockLv,mNextId,mClickEffect\n601,1,602\n602,2,603\n603,3\n604,1,,1#1#49\n"
								"605,1,,1#1#50\n606\n607,1,609\n608,1\n609,2\n");
	Write("tables/Shop.csv", "mID,mItemID,mCount,mItemType,mClientCost\n1,607,2,13,1#1#98\n2,608,2,13,1#2#10\n");
	std::string blocks;
	for (int id = 601; id <= 609; id++)
		blocks += "object E" + std::to_string(id) + "\n\tOrientedBlock\n\t\tm_blockID = " + std::to_string(id) + "\n";
	Write("blocks/all.txt", blocks + "object C\n\tOrientedBlock\n\t\tm_blockID = 101\n");
	Pack();
	std::vector<int> asked;
	for (const auto &row : Decode<QVGame::Element>(Load("Android/bin", "element")).mSzDataList)
		if (row->mBlockCostTip != 0)
			asked.push_back(row->mBlockID);
	EXPECT_THAT(asked, testing::ElementsAre(603, 605, 606, 608, 609)) << "606 is neither combined nor sold";
}

TEST_F(Packing, LeavesAloneWhatHasNotChanged)
{
	Pack();
	auto sounds = std::filesystem::last_write_time(folder / "data/Android/sound");
	auto tables = std::filesystem::last_write_time(folder / "data/Maps");
	Write("maps/home.txt", "map home 1 1\nplace . area 101\nplaces\n\t.\n");
	Pack();
	EXPECT_EQ(std::filesystem::last_write_time(folder / "data/Android/sound"), sounds);
	EXPECT_NE(std::filesystem::last_write_time(folder / "data/Maps"), tables);
}

TEST_F(Packing, DrawsAnewWhatIsOutOfDateOrDamaged)
{
	Pack();
	std::string pictures = least.at("pictures/all.txt");
	Write("pictures/all.txt", pictures.replace(pictures.find("border 4"), 8, "border 2"));
	Pack();
	const auto sprites = SpriteAtlas::FromText(Load("Resources", "Sprites"));
	EXPECT_EQ(sprites.sprites[1].left, 2 * sprites.scale);

	const std::string sheet = Load("Resources", "SpriteSheet");
	for (const auto &made : std::filesystem::directory_iterator(folder / "data/workshop"))
		std::filesystem::resize_file(made, 0);
	Pack();
	EXPECT_EQ(Load("Resources", "SpriteSheet"), sheet);
}

TEST_F(Packing, SaysWhichFileAndLineIsWrong)
{
	struct {
		std::string file, text, message;
	} cases[] = {
		{"pictures/all.txt", "icon a 8 8\n\tbox 1 2 3\n", "all.txt:2: something is missing"},
		{"pictures/all.txt", "icon a 8 8\n\tuse b 4 4 8\n", "all.txt:2: there is no picture b"},
		{"pictures/all.txt", "icon a 8 8\n\tuse a 4 4 8\n", "all.txt:2: pictures use each other in a circle"},
		{"pictures/all.txt", "icon a 8 8\nicon a 8 8\n", "all.txt:2: there is a picture a already"},
		{"pictures/all.txt", "icon a 8 8\n\tstrew 3 b size 2\n",
			"all.txt:2: strew names pictures and says over, around"},
		{"pictures/all.txt", "icon a 8 8\n\tstrew 3 b over 4 4 2 2 size 2\n", "all.txt:2: there is no picture b"},
		{"pictures/all.txt", "icon a 8 8\n\tbush 4 4 8 8 #ffffff green #000000\n", "\"green\" is no colour"},
		{"pictures/all.txt", "icon a 8 8\nicon b 8 8\n\tuse a 4 4 0\n",
			"all.txt:3: \"0\" stands where a number above 0"},
		{"pictures/all.txt", "icon a 8 8\n\tground 4 4 0\n", "all.txt:2: \"0\" stands where a number above 0"},
		{"pictures/all.txt", "sprite a 1600 8\n", "all.txt:1: a sprite is at most 1534 pixels wide"},
		{"lands.txt", "land sea #ffffff #000000\n\tsmall fish\n", "lands.txt:2: there is no picture fish"},
		{"pictures/more.txt", "texture click 8 8\n", "the name \"click\" is taken already, by"},
		{"sounds/more.txt", "sound ping\n\tbell H5\n", "more.txt:2: \"H5\" is no note"},
		{"sounds/more.txt", "sound ping\n\tbell C5 at -1\n", "more.txt:2: a sound begins at 0"},
		{"sounds/more.txt", "music tune tempo 90 echo 0.2\n", "more.txt:1: there are no notes below it"},
		{"maps/home.txt", "map home 3 -1\n", "home.txt:1: a map is 1 to 200 cells"},
		{"maps/more.txt", "map more 4 1\nground home\n", "more.txt:2: that map has another size"},
		{"maps/more.txt", "map more 3 1\nground more\n", "more.txt:2: a map without land of its own lends none"},
		{"maps/home.txt", "map home 3 1\nplace . area 101\nplaces\n\t..\n", "home.txt:4: the row has 2 signs, not 3"},
		{"maps/home.txt", "map home 1 1\nplaces\n\t?\n", "home.txt:2: nothing is said about the place ?"},
		{"maps/home.txt", "map home 1 1\nthing f 7\nthings\n\tf\n", "home.txt:2: there is no element 7"},
		{"maps/home.txt", "map home 1 1\nplace . area 102\nplaces\n\t.\n", "home.txt:2: the area 102 has no block"},
		{"maps/home.txt", "map home 1 1\nplace . fog 1\n", "home.txt:2: land on which something can stand"},
		{"maps/home.txt", "map home 1 1\npath 0.5 1 1\n", "home.txt:2: points are pairs of numbers, at least two"},
		{"maps/home.txt", "map home 1 1\npaint whale 1 1\n", "home.txt:2: there is no picture whale"},
		{"ui/tip.txt", "object Tip\n\tNoSuchScript\n", "tip.txt:2: Tip: there is no component class NoSuchScript"},
		{"ui/tip.txt", "object Tip\n\tLabel\n\tLocLabelScript\n\t\tmLanguageID = 7\n", "tip.txt:4: there is no text 7"},
		{"ui/tip.txt", "object Soon\n\tFenroStaytunedScript\n",
			"tip.txt:1: the game looks for this window as FenroStaytuned"},
		{"ui/tip.txt", "object LanguageSelect\n\tUILanguageSelect\n",
			"tip.txt:1: UILanguageSelect also needs its mGrid"},
		{"tables/Element.csv", "mBlockID\n601\n603\n", "Element.csv:3: the element has no picture"},
		{"texts/en.csv", "mID,mValue\n1,a\n1,b\n", "en.csv:3: there is a text 1 already"},
		{"texts/en.more.csv", "# More\n7,Hello\n8,Bye, then\n", "en.more.csv:2: the names of the columns are missing"},
		{"texts/en.csv", "mID,mValue\n1,a\n2,\"b\n", "en.csv:3: a quote is not closed"},
		{"texts/zh.csv", "mID,mValue\n2,no\n", "zh.csv:2: needs the same places to fill in as the English text: {0}"},
		{"texts/zh.csv", "mID,mValue\n2,{0}{2}\n",
			"zh.csv:2: needs the same places to fill in as the English text: {0}"},
		{"texts/zh.csv", "mID,mValue\n1,a\n1,b\n", "zh.csv:3: there is a text 1 already"},
		{"tables/Localization.csv", "mID,mLanguage\n1,en\n", "the language 2, English, is missing"},
		{"tables/Global.csv", "mID,mValue1\n85,2\n375,1\n378,x\n379,9\n", "Global.csv:4: \"x\" is no whole number"},
		{"tables/Global.csv", "mID,mValue1\n85,3\n375,1\n378,1\n379,9\n", "Global.csv:2: there is no sound 3"},
		{"tables/Exp.csv", "mID,mPlayerExp\n2,100\n", "Exp.csv:2: levels are 1, 2, 3"},
		{"tables/Item.csv", "mID,mSmallArtID\n1007,silver\n",
			"Item.csv:2: mSmallArtID: there is no texture \"silver\""},
		{"tables/Element.csv", "mBlockID,mNextId\n601,602,1\n", "Element.csv:2: the row has 3 cells"},
		{"tables/Element.csv", "mBlockID,mNextId\n601,602\n", "Element.csv:2: mNextId: there is no element 602"},
		{"tables/Element.csv", "mBlockID,mColour\n601,1\n", "Element.csv:1: the table Element has no column mColour"},
		{"tables/Element.more.csv", "# More\nmBlockID,mColour\n601,1\n",
			"Element.more.csv:2: the table Element has no column mColour"},
		{"tables/Element.csv", "mBlockID,mBlockLv\n601,two\n", "mBlockLv: \"two\" is no whole number"},
		{"tables/Element.more.csv", "mBlockID,mPower\n601,two\n", "Element.more.csv:2: mPower: \"two\" is no whole"},
		{"tables/Element.more.csv", "mBlockID,mBuildBlockId\n601,7\n",
			"Element.more.csv:2: mBuildBlockId: there is no element 7"},
		{"tables/Element.more.csv", "mBlockID,mTypeId\n601,4\n", "Element.more.csv:2: mTypeId stands at"},
		{"tables/Achievement.csv", "mAchievementID,mProgressConditions\n1,601\n",
			"Achievement.csv:2: nothing reports 601"},
		{"tables/Achievement.csv", "mAchievementID,mProgressConditions\n1,2001\n",
			"Achievement.csv:2: nothing leads to this task"},
		{"tables/Monster.csv", "mID\n1\n", "the program knows no table Monster"},
		{"tables/Element.csv", "mBlockID\n1\n", "Element.csv:2: an element cannot have the id 1"},
		{"tables/Element.csv", "mBlockID\n200001\n", "Element.csv:2: an id above 100000 is 200000"},
		{"tables/Element.csv", "mBlockID\n1116\n111600000\n", "Element.csv:3: would count as found together"},
		{"tables/Element.csv", "mBlockID,mTypeId\n601,1\n602,2\n603,1\n", "Element.csv:4: rows with an equal mTypeId"},
		{"tables/Element.csv", "mBlockID,mFlyToTargetOnClick,mElementAfterClick\n601,1,-1\n",
			"Element.csv:2: with mElementAfterClick the element is gone"},
		{"tables/Element.csv", "mBlockID,mClickEffect\n601,1#25#5\n602,1#18#5\n",
			"Element.csv:3: no tap gives the counter 18"},
		{"tables/Element.csv", "mBlockID,mElementClickGet,mElementClickGetInterval\n601,601#100,1000\n",
			"Element.csv:2: gives something once and never again"},
		{"tables/Element.csv", "mBlockID,mElementAfterClick,mElementLeftTime,mGainExp\n601,602,,5\n602,,1000#601\n",
			"Element.csv:3: only wakes up, and would bring the experience of 601"},
		{"tables/Element.csv",
			"mBlockID,mElementAfterClick,mElementClickGet,mElementClickGetInterval,mElementLeftTime,"
			"mElementShowLeftTime\n"
			"601,602,601#1,1000\n602,,,,60000#601,60000#60000\n",
			"Element.csv:3: whoever pays for the end of this rest gets the gifts of 601"},
		{"tables/Shop.csv", "mID,mItemID,mCount,mClientCost\n1,601,1,1#1#100\n2,601,1,1#2#9\n",
			"Shop.csv:2: whoever lacks the money for it pays 10 diamonds, but"},
		{"tables/DiamondToGold.csv", "mID,mGold,mDiamond\n1,100,10\n2,200,21\n",
			"DiamondToGold.csv:3: whoever lacks as much gold for something gets it for 20 diamonds"},
		{"tables/Element.csv", "mBlockID,mNextAdd\n601,602#5#1\n602,\n", "the bonus element needs a price"},
		{"tables/Element.csv", "mBlockID,mUnlockElementReward\n601,1#1\n", "mUnlockElementReward: awards are triples"},
		{"tables/Element.csv", "mBlockID,mUnlockElementReward\n601,2#5#1\n", "there is no item 5"},
		{"tables/Element.csv", "mBlockID,mElementAutoOutput\n601,601#1|601\n",
			"\"601\" is not of the form element#number"},
		{"tables/Store.csv", "mID,mOrderID\na.pack1,1\na.pack1,2\n",
			"Store.csv:3: another row has the product a.pack1"},
		{"tables/Shop.csv", "mID,mIcon\n1,silver\n", "Shop.csv:2: mIcon: there is no texture \"silver\""},
		{"tables/Element.csv", "mBlockID,mDevourList\n601,601|7\n", "there is no element 7"},
	};
	for (const auto &bad : cases) {
		SCOPED_TRACE(bad.file + ":\n" + bad.text);
		Write(bad.file, bad.text);
		EXPECT_THAT([this] { Pack(); }, ThrowsMessage<std::runtime_error>(HasSubstr(bad.message)));
		std::filesystem::remove(folder / "content" / bad.file);
		SetUp();
	}
}
