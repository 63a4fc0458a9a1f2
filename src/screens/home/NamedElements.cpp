#include "screens/home/NamedElements.h"

#include "board/BoardHints.h"
#include "config/AwardList.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "tutorial/ShownMove.h"
#include "ui/UITextureInfo.h"
#include "windows/SampleTipsSgl.h"

namespace namedElements {
std::vector<int> Read(std::string_view elements)
{
	std::vector<int> named;
	for (const Award &award : ReadAwardList(elements))
		named.push_back(award.id);
	return named;
}

void Show(const Ref<UITextureInfo> &picture, std::string_view elements)
{
	if (picture)
		Show(std::vector{picture}, elements);
}

void Show(const std::vector<Ref<UITextureInfo>> &pictures, std::string_view elements)
{
	const std::vector<int> named = Read(elements);
	for (std::size_t i = 0; i < pictures.size(); i++) {
		pictures[i]->GetObject().SetActive(i < named.size());
		if (i < named.size())
			pictures[i]->SetDisplay(named[i]);
	}
}

void FindOnBoard(int element)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	std::string bestFirst;
	for (const auto &row : elements.GetElementItemListByType(elements.KindItem(element).mTypeId))
		bestFirst = ToText(row->mBlockID) + (bestFirst.empty() ? "" : "#") + bestFirst;
	ShownMove::ClearTheView();
	if (!BoardHints::GetInstance().FindBlockTarget(bestFirst))
		SampleTipsSgl::Open(TextOf(enLanguage::KEY_WEAPON_6_USE_DESC));
}
}
