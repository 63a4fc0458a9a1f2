#pragma once

#include "ui/QVBaseCellScript.h"
#include "windows/FenroUI.h"

class Label;
class QVGridScript;
class Sprite;

// A row of the list: one language, by its own name.
class UILanguageSelectItem : public QVBaseCellScript {
public:
	void SetDisplay(const std::string &name, bool isSelected);
	void SetNormal() override { SetSelect(false); }
	void SetHightLight() override { SetSelect(true); }

private:
	void SetSelect(bool isSelected);

	Ref<Sprite> mLanguageBg;
	Ref<Label> mLanguageName;

	DESCRIBED(UILanguageSelectItem, QVBaseCellScript)
};

// The window in which the player chooses the language of the game. The texts change at once.
class UILanguageSelect : public FenroUI {
public:
	static void Open();

private:
	void Show();
	void SetCell(QVBaseCellScript &cell);
	void OnCellClick(QVBaseCellScript &cell);

	Ref<QVGridScript> mGrid; // filled in by the template

	DESCRIBED(UILanguageSelect, FenroUI)
};
