#include "screens/home/FenroUnLockFenroTipScript.h"

#include "board/Reached.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "model/ElementNames.h"
#include "screens/home/NamedElements.h"
#include "tutorial/ShownMove.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(FenroUnLockFenroTipScript, Open, mGridObj, mLabelDes, mFindObj, OnFindClick)

namespace {
constexpr int FindThem = 64505, PutThemHere = 64506, ReachLevel = 64507, ReachLevelAndFind = 64508; // numbers of texts
constexpr int AtHome = 2; // the texts for the home map's level are this many numbers further
}

void FenroUnLockFenroTipScript::Open(const std::vector<int> &elements, int level)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroUnLockFenroTipScript>())
		window->SetDisplay(elements, level);
}

void FenroUnLockFenroTipScript::SetDisplay(const std::vector<int> &elements, int level)
{
	const auto missing = std::ranges::find_if(elements, reached::IsMissing);
	mMissing = missing == elements.end() ? 0 : *missing;
	const int reachLevel = (mMissing ? ReachLevelAndFind : ReachLevel) + (OpenMap::IsMainGame() ? AtHome : 0);
	mLabelDes->SetText(level > 0                  ? Format(TextOf(reachLevel), level)
					   : OpenMap::IsActivityMap() ? TextOf(PutThemHere)
												  : TextOf(FindThem));
	for (int i = 0; i < mGridObj->ChildCount(); i++) {
		const Ref<Object> place = mGridObj->Find("Item" + std::to_string(i));
		place->SetActive(i < int(elements.size()));
		if (i >= int(elements.size()))
			continue;
		place->Find("SpriteTargetBg/Texture")->Get<UITextureInfo>()->SetDisplay(elements[i]);
		place->Find("LabelName")
			->Get<Label>()
			->SetText(TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(elements[i]).mBlockName)));
		place->Find("SpriteGou")->SetActive(!reached::IsMissing(elements[i]));
	}
	mFindObj->SetActive(mMissing != 0);
	if (const Ref<Grid> grid = mGridObj->Get<Grid>())
		grid->LayOut();
}

// Shows a move that leads to the missing element, or else the best element of its kind.
void FenroUnLockFenroTipScript::OnFindClick()
{
	if (!ShownMove::Show(mMissing))
		namedElements::FindOnBoard(mMissing);
}
