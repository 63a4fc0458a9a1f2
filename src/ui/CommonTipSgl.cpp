#include "ui/CommonTipSgl.h"

#include "config/ItemFactory.h"
#include "config/ShopItemInfo.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "model/HeroFigures.h"
#include "records/gs_economy.h"

DESCRIBE(CommonTipScript, mRoot, mBg, mLabelContext)
DESCRIBE(CommonTipSgl)

namespace {
constexpr float fingerSize = 30;

struct Words {
	int name = 0;
	std::string description;
};

// Returns the name and the description of a hero's skin or shell.
template <class Row>
Words WordsOf(const RecordRef<Row> &worn)
{
	return worn ? Words{worn->mNameLocID, TextOf(worn->mDesLocID)} : Words();
}

Words WordsOf(const ShopItemInfo &item)
{
	if (item.mEnShopType == GSProto::enShopItemType_Element) {
		const auto &row = ElementFactory::GetInstance().ElementItem(item.mID);
		return row ? Words{ElementNameLocID(row->mBlockName), TextOf(row->mBlockDes)} : Words();
	}
	if (item.mEnShopType == GSProto::enShopItemType_Tank) {
		const auto &row = TankFactory::GetInstance().GetTankItem(item.mID);
		return row ? Words{row->mNameLocID, ""} : Words();
	}
	if (item.mEnShopType == GSProto::enShopItemType_Skin)
		return WordsOf(TankFactory::GetInstance().GetTankSkinItemByID(item.mID));
	if (item.mEnShopType == GSProto::enShopItemType_Shell)
		return WordsOf(TankFactory::GetInstance().GetTankShellItemByID(item.mID));
	const ItemFactory &items = ItemFactory::GetInstance();
	if (const auto &row = items.GetItem(item.mID))
		return {row->mNameLocID, TextOf(row->mItemDesLocID)};
	const auto &equipment = items.GetEquipItemByID(item.mID);
	return equipment ? Words{equipment->mEquipNameLoc,
						   heroFigures::GetEquipTypeDes(equipment->mEquipType, equipment->mEquipPart)}
					 : Words();
}
}

void CommonTipSgl::Open(const ShopItemInfo &item)
{
	if (WordsOf(item).name == 0)
		return;
	if (Ref<CommonTipScript> tip = UIWindowSgl::Open())
		tip->RefreshUI(item);
}

void CommonTipScript::RefreshUI(const ShopItemInfo &item)
{
	const Words words = WordsOf(item);
	std::string text = "[ffe48a]" + TextOf(words.name) + "[-]";
	if (!words.description.empty())
		text += "\n" + words.description;
	mLabelContext->SetText(text);
	MoveBesideFinger();
}

// Places the tip to the right of the finger and below it, or to the left or above where there is no room.
void CommonTipScript::MoveBesideFinger()
{
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!root)
		return;
	const Vec2 size = mBg->Size();
	const Vec3 finger = root->GetObject().ToLocal(root->PlaceOf(Input::LastTouchPosition()));
	const Rect screen = root->ScreenArea();
	const bool isLeft = finger.x + fingerSize + size.x > screen.right;
	const bool isAbove = finger.y - fingerSize - size.y < screen.bottom;
	const Vec3 way((size.x / 2 + fingerSize) * (isLeft ? -1 : 1), (size.y / 2 + fingerSize) * (isAbove ? 1 : -1), 0);
	mRoot->SetPosition(root->GetObject().ToWorld(finger + way));
}

void CommonTipScript::OnFrame()
{
	if (!Input::IsTouching())
		CommonTipSgl::Hidden();
}
