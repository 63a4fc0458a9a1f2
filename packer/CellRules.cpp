#include "packer/CellRules.h"

#include "engine/Text.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <vector>

namespace packer {

namespace {
struct CellRule {
	std::string_view table;
	std::string_view column;
	std::string_view form;
};

constexpr CellRule rules[] = {
	{"Element", "mBlockName", "text#..."},
	{"Element", "mBlockDes", "text"},
	{"Element", "mElementTypeName", "text"},
	{"Element", "mActionLockDes", "text#..."},
	{"Element", "mNextId", "element"},
	{"Element", "mElementAfterClick", "element or less"},
	{"Element", "mAfterCollectId", "element"},
	{"Element", "mBuildBlockId", "element"},
	{"Element", "mChangeBlockId", "element"},
	{"Element", "mPreBlockId", "element"},
	{"Element", "mActivityAward", "element"},
	{"Element", "mDevourHint", "element"},
	{"Element", "mShopItemId", "item"},
	{"Element", "mNoticeBoxId", "notice"},
	{"Element", "mNextAdd", "element#number#number"},
	{"Element", "mBuiltAdd", "element#number#number"},
	{"Element", "mClickEffect", "1#number#number or award"},
	{"Element", "mAddPoint2Property", "1#number#number"},
	{"Element", "mElementAutoOutput", "element#number|..."},
	{"Element", "mCollectId", "element#number|..."},
	{"Element", "mTuvoEggNextId", "element#number|..."},
	{"Element", "mElementClickGet", "elements#number|... or element#... or award or points#number|..."},
	{"Element", "mTargetBlockIds", "element#..."},
	{"Element", "mTaskId", "task#..."},
	{"Element", "mDevourList", "element|element#..."},
	{"Element", "mElementLeftTime", "number#element"},
	{"Element", "mElementShowLeftTime", "number#number"},
	{"Element", "mActionParam", "number#number"},
	{"Element", "mMountId", "number#number"},
	{"Element", "mOnNewFoundChangeId", "element#element"},
	{"Element", "mUnlockElementReward", "award"},
	{"Element", "mOnClickDes", "0#text or 1#notice or 2#element or 3#text#texture#texture"},
	{"Element", "mClickGetDayTaskType", "number#number"},
	{"Element", "mClickPickupDayTaskType", "number#number"},
	{"Element", "mCombineArchiveType", "number#..."},
	{"Element", "mCombine2ArchiveType", "number#..."},
	{"Element", "mClickPickupArchiveType", "number#..."},
	{"Element", "mClickGetArchiveType", "number#..."},
	{"Element", "mActionArchiveType", "number#..."},
	{"Element", "mElementTimeEndArchiveType", "number#..."},
	{"Element", "mClickDisappearArchiveType", "number#..."},
	{"Element", "mSFX_Click", "clip"},
	{"Element", "mSFX_Output", "clip"},
	{"Element", "mSFX_Combine", "clip"},
	{"Element", "mSFX_DropCollected", "clip"},
	{"Element", "mSFX_BeActionTarget", "clip#..."},
	{"Element", "mSFX_TuvoStartSleep", "clip"},
	{"Element", "mSFX_TimeEnd", "clip"},
	{"Element", "mSFX_Devour", "clip"},

	{"ElementProduce", "mElementProducer", "element"},
	{"ElementProduce", "mCookingElement", "element"},
	{"ElementProduce", "mFinishElement", "element"},
	{"ElementProduce", "mNeedMaterial", "award"},
	{"NoticeBox", "mName", "text"},
	{"NoticeBox", "mDes", "text"},
	{"NoticeBox", "mDes2", "text"},
	{"NoticeBox", "mDes3", "text"},
	{"NoticeBox", "mDes4", "text"},
	{"NoticeBox", "mLeftElement", "award or texture"},
	{"NoticeBox", "mMiddleElement", "award"},
	{"NoticeBox", "mRightElement", "award"},
	{"NoticeBox", "mWindowBg", "texture"},
	{"ParkRewards", "mID", "element"},
	{"ParkRewards", "mParkReward", "number#award|..."},
	{"ParkRewards", "mLeftElement", "award"},
	{"ParkRewards", "mRightElement", "award"},
	{"PetRewards", "mPetID", "element"},
	{"PetRewards", "mReward", "elements#number|..."},
	{"PetRewards", "mRewardIcon", "sprite"},
	{"PetRewards", "mTipsID", "notice"},

	{"Exp", "mTaskId", "task#..."},
	{"Exp", "mUpgradeReward", "award"},
	{"Exp", "mInstanceUpgradeReward", "award"},
	{"Achievement", "mAchievementTitleID", "text"},
	{"Achievement", "mAchievementDesID", "text"},
	{"Achievement", "mAchievementIcon", "award or texture"},
	{"Achievement", "mReward", "award"},
	{"Achievement", "mFindElement", "award"},
	{"Achievement", "mNextTaskId", "task#..."},
	{"Achievement", "mOnStartCreateBlock", "number,number,element|..."},
	{"DayTask", "mName", "text"},
	{"DayTask", "mDes", "text"},
	{"DayTask", "mArt", "award or texture"},
	{"DayTask", "mAward", "award"},
	{"VitalityReward", "mAward", "award"},
	{"SignIn", "mAward", "award"},
	{"SevenDayAward", "mClientRewared", "award"},
	{"SevenDayAward", "mDes", "text"},
	{"FunctionOpen", "mFunctionNameLoc", "text"},
	{"FunctionOpen", "mFunctionIcon", "sprite"},
	{"FunctionOpen", "mFindElements", "element#number|... or element#..."},
	{"FunctionOpen", "mOpenCondition", "3#number or 0#0"},
	{"HeadPortrait", "mIcon", "texture"},
	{"TimeToDiamond", "mUnitCost", "decimal"},
	{"TimeToDiamond", "mGoldUnitCost", "decimal"},
	{"ActivityTime", "mActivityReward", "number#award|..."},
	{"ActivityTime", "mVIPActivityReward", "number#award|..."},
	{"ActivityTime", "mMapReward", "number#shop|..."},
	{"ActivityTime", "mMapVIPReward", "number#shop|..."},
	{"ActivityTime", "mActivityName", "text"},
	{"ActivityTime", "mActivityDes", "text"},
	{"ActivityTime", "mDiamond", "number#..."},
	{"ActivityTime", "mBuyVIPCost", "product"},
	{"ActivityTime", "mSaleGiftID", "product"},
	{"ActivityTime", "mItemID", "item"},

	{"Item", "mNameLocID", "text"},
	{"Item", "mItemDesLocID", "text"},
	{"Item", "mSmallArtID", "icon"},
	{"Item", "mUIArtID", "texture"},
	{"Item", "mDiamondPrice", "decimal"},
	{"Item", "mSource", "function#..."},
	{"Item", "mUseFunction", "function#..."},
	{"Item", "mUseEffect", "1#shop or number#2#element"},
	{"Item", "mItemElementID", "element"},
	{"Shop", "mNameLocID", "text"},
	{"Shop", "mDesLocID", "text"},
	{"Shop", "mIcon", "texture"},
	{"Shop", "mIconName", "texture"},
	{"Shop", "mGiftDisplay", "texture"},
	{"Shop", "mClientCost", "award"},
	{"Shop", "mShopCost", "award"},
	{"Store", "mNameLocID", "text"},
	{"Store", "mDesLocID", "text"},
	{"Store", "mDesLocID2", "text"},
	{"Store", "mIcon", "texture"},
	{"Store", "mGiftBg", "texture"},
	{"Store", "mGiftTitleBg", "texture"},
	{"Store", "mGiftDisplay", "texture"},
	// One thing; two things; or three, of which only the first has a unit.
	{"Store", "mIconName",
		"texture#unit#number or texture#unit#number#texture#unit#number or "
		"texture#unit#number#texture#number#texture#number"},
	{"Store", "mGodBeast", "element#..."},
	{"Store", "mReward", "award"},
	{"Store", "mGiftConditions", "number#number|... or number#number&..."},
	{"Store", "mGiftSeries", "1#number or 2#number or 3#number"},
	{"Store", "mGameItem", "item"},
	{"DiamondToGold", "mNameLocID", "text"},
	{"DiamondToGold", "mGoldIcon", "texture"},
	{"FenroMaket", "mNameLoc", "text"},
	{"FenroMaket", "mOpenOrder", "number#..."},
	// Also for mShopID1, mShopID2 and so on (see FormOf).
	{"FenroMaket", "mShopID", "shop#number#number#number|... or exchange#number#number#number|... or shop#..."},

	{"Sound", "mValue", "clip"},
	{"GuideDialog", "mDialogSentenceID", "sentence#..."},
	{"GuideDialogSentence", "mContextID", "text"},
	{"GuideDialogSentence", "mNameLoc", "text"},
	{"GuideDialogSentence", "mSound", "clip"},
	{"Role", "mRoleTalkLocalID", "text#..."},
	{"Role", "mRoleVoice", "sound"},
	{"Mail", "mTitle", "text"},
	{"Mail", "mDes", "text"},
};

constexpr KeyRule keys[] = {
	{"Element", "mBlockID", "element"}, {"ElementIcon", "mBlockID", ""}, {"Item", "mID", "item"},
	{"Sound", "mID", "sound"}, {"Shop", "mID", "shop"}, {"DiamondToGold", "mID", "exchange"},
	{"Achievement", "mAchievementID", "task"}, {"NoticeBox", "mID", "notice"}, {"FunctionOpen", "mID", "function"},
	{"GuideDialogSentence", "mID", "sentence"}, {"Activity", "mActivityID", ""}, {"ActivityTime", "mActivityID", ""},
	{"AttackDefensiveDescriptionTable", "mADID", ""}, {"BuildingBuild", "mBuildingId", ""},
	{"BuildingLvUp", "mBuildingId", ""}, {"Cuplevel", "mCupLevel", ""}, {"DayPointlevel", "mSeasonPointLevel", ""},
	{"SeasonPointlevel", "mSeasonPointLevel", ""}, {"PropLvUp", "mOrderID", ""}, {"SevenDayAward", "mDayID", ""},
	{"Store", "mOrderID", ""}, {"TeamGroup", "mFightTeamLevel", ""}, {"TimeToDiamond", "mTime1", ""},
	{"SignIn", "", ""},     // its rows are found by month and day
	{"TalentLvup", "", ""}, // its rows are found by talent and hero
};

[[noreturn]] void Fail(const std::string &what)
{
	throw std::invalid_argument(what);
}

std::string Quoted(std::string_view text)
{
	return "\"" + std::string(text) + "\"";
}

int ReadWhole(std::string_view text)
{
	int number = 0;
	auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	if (error != std::errc() || end != text.data() + text.size())
		Fail(Quoted(text) + " is no whole number");
	return number;
}

void CheckId(std::string_view kind, std::string_view text, const KnownNames &known)
{
	int id = ReadWhole(text);
	if (kind == "element" && id > 100000)
		id = id / 100000 * 100000; // the rest is a count
	auto place = known.ids.find(kind);
	if (id != 0 && (place == known.ids.end() || !place->second.contains(id)))
		Fail("there is no " + std::string(kind) + " " + std::to_string(id));
}

void CheckName(std::string_view kind, std::string_view name, const KnownNames &known)
{
	auto place = known.names.find(kind);
	if (place == known.names.end() || !place->second.contains(std::string(name)))
		Fail("there is no " + std::string(kind) + " " + Quoted(name));
}

// Checks a list of awards: triples of kind, id and value. Each is a counter, an item, or an element.
void CheckAward(std::string_view text, const KnownNames &known)
{
	const std::vector<std::string> parts = Split(text, '#');
	if (parts.size() % 3 != 0)
		Fail("awards are triples kind#id#value, but there are " + std::to_string(parts.size()) + " parts");
	for (std::size_t i = 0; i < parts.size(); i += 3) {
		int kind = ReadWhole(parts[i]);
		ReadWhole(parts[i + 2]);
		if (kind == 2)
			CheckId("item", parts[i + 1], known);
		else if (kind == 7)
			CheckId("element", parts[i + 1], known);
		else if (kind == 1)
			ReadWhole(parts[i + 1]);
		else
			Fail("an award is of kind 1 (counter), 2 (item) or 7 (element), not " + std::to_string(kind));
	}
}

void CheckField(std::string_view kind, std::string_view text, const KnownNames &known)
{
	if (kind == "number") {
		ReadWhole(text);
	} else if (kind == "less") {
		if (ReadWhole(text) > 0)
			Fail("there is no element " + std::string(text));
	} else if (kind == "decimal") {
		float number;
		auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
		if (error != std::errc() || end != text.data() + text.size())
			Fail(Quoted(text) + " is no number");
	} else if (kind == "award") {
		CheckAward(text, known);
	} else if (kind == "elements") {
		for (const std::string &element : Split(text, ','))
			CheckId("element", element, known);
	} else if (kind == "points") { // points of healing; larger numbers are elements
		if (ReadWhole(text) >= 200)
			Fail("there is no element " + std::string(text));
	} else if (kind == "icon") {
		CheckName("texture", text, known);
		CheckName("sprite", text, known);
	} else if (kind == "unit") {
		if (text != "Null")
			CheckName("texture", text, known);
	} else if (kind == "clip" || kind == "product" || kind == "texture" || kind == "sprite") {
		CheckName(kind, text, known);
	} else if (kind[0] >= '0' && kind[0] <= '9') {
		if (text != kind)
			Fail(Quoted(text) + " stands where " + std::string(kind) + " must stand");
	} else {
		CheckId(kind, text, known);
	}
}

void CheckOne(std::string_view form, std::string_view text, const KnownNames &known)
{
	if (form.ends_with("...")) {
		char separator = form[form.size() - 4];
		for (const std::string &part : Split(text, separator))
			CheckOne(form.substr(0, form.size() - 4), part, known);
		return;
	}
	while (true) {
		std::size_t end = form.find_first_of("#|,");
		if (end == form.npos)
			return CheckField(form, text, known);
		std::size_t here = text.find(form[end]);
		if (here == text.npos)
			Fail(Quoted(text) + " is not of the form " + std::string(form));
		CheckField(form.substr(0, end), text.substr(0, here), known);
		form.remove_prefix(end + 1);
		text.remove_prefix(here + 1);
	}
}
}

void CheckCell(std::string_view form, std::string_view text, const KnownNames &known)
{
	constexpr std::string_view other = " or ";
	if (form.empty() || text.empty())
		return;
	std::string complaint;
	while (true) {
		std::size_t end = form.find(other);
		try {
			return CheckOne(form.substr(0, end), text, known);
		} catch (const std::invalid_argument &error) {
			complaint += (complaint.empty() ? "" : "; or else ") + std::string(error.what());
		}
		if (end == form.npos)
			Fail(complaint);
		form.remove_prefix(end + other.size());
	}
}

std::string_view FormOf(std::string_view table, std::string_view column)
{
	if (column.starts_with("mShopID"))
		column = "mShopID";
	auto rule = std::find_if(std::begin(rules), std::end(rules),
		[&](const CellRule &rule) { return rule.table == table && rule.column == column; });
	return rule == std::end(rules) ? std::string_view() : rule->form;
}

KeyRule KeyOf(std::string_view table)
{
	auto rule =
		std::find_if(std::begin(keys), std::end(keys), [&](const KeyRule &rule) { return rule.table == table; });
	return rule == std::end(keys) ? KeyRule{table, "mID", ""} : *rule;
}

}
