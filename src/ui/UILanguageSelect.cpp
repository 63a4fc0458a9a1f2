#include "ui/UILanguageSelect.h"

#include "config/LocManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "ui/ButtonColor.h"
#include "ui/QVGridScript.h"

#include <algorithm>

DESCRIBE(UILanguageSelectItem, mLanguageBg, mLanguageName)
DESCRIBE(UILanguageSelect, Open, mGrid)

void UILanguageSelectItem::SetDisplay(const std::string &name, bool isSelected)
{
	mLanguageName->SetText(name);
	SetSelect(isSelected);
}

void UILanguageSelectItem::SetSelect(bool isSelected)
{
	SetButtonColor(*mLanguageBg, *mLanguageName, isSelected ? ButtonColor::Green : ButtonColor::Honey);
}

void UILanguageSelect::Open()
{
	if (Ref<UILanguageSelect> screen = UIRootCacheManager::GetFunc<UILanguageSelect>())
		screen->Show();
}

void UILanguageSelect::Show()
{
	const int languages = int(LocManager::GetInstance().GetAllLanguageList().size());
	// The window grows with its list. From the sixth language on, the list is scrolled.
	constexpr int rowHeight = 80, most = 5;
	Panel &list = *mGrid->GetObject().Get<Panel>();
	Widget &frame = *mGrid->GetObject().Parent()->Get<Widget>();
	const float border = frame.Height() - list.clipSize.y;
	list.clipSize.y = float(rowHeight * std::min(languages, most) + 10);
	frame.SetHeight(list.clipSize.y + border);

	mGrid->onSetCell.Set(Bind<&UILanguageSelect::SetCell>(this));
	mGrid->onCellClick.Set(Bind<&UILanguageSelect::OnCellClick>(this));
	mGrid->SetCount(languages);
}

void UILanguageSelect::SetCell(QVBaseCellScript &cell)
{
	// The chosen language is the one that is shown: English on a machine whose language the game does not have.
	const LocManager &texts = LocManager::GetInstance();
	const auto &language = texts.GetAllLanguageList().at(cell.Index());
	static_cast<UILanguageSelectItem &>(cell).SetDisplay(
		language->mLanguageDes, language->mLanguage == texts.GetCurLangStr());
}

void UILanguageSelect::OnCellClick(QVBaseCellScript &cell)
{
	const int language = LocManager::GetInstance().GetAllLanguageList().at(cell.Index())->mID;
	if (language != LocManager::GetLanguage())
		LocManager::SetLanguage(language);
}
