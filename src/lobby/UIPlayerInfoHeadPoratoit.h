#pragma once

#include "engine/Handler.h"
#include "engine/Record.h"
#include "ui/QVBaseCellScript.h"
#include "windows/UIWindowSgl.h"

#include <vector>

class QVGridScript;
class Sprite;
class UIHeadPortrait;
namespace QVGame {
struct HeadPortraitItem;
}

using OnPlayerInfoHeadPorataitClick = Handler<int>;

class UIPlayerInfoHeadPoratoitItem : public QVBaseCellScript {
public:
	void SetDisPlay(const QVGame::HeadPortraitItem &row);
	int HeadId() const { return mHeadPortraitID; }
	void SetNormal() override;
	void SetHightLight() override;

private:
	// Filled in by the template.
	Ref<UIHeadPortrait> mHeadPortrait;
	Ref<Sprite> mHeadPortraitBorder;

	int mHeadPortraitID = 0;

	DESCRIBED(UIPlayerInfoHeadPoratoitItem, QVBaseCellScript)
};

// A window in which the player chooses a portrait. It reports the choice when it closes; the caller must save it.
class UIPlayerInfoHeadPoratoit : public Component {
public:
	void Open(OnPlayerInfoHeadPorataitClick callback);

protected:
	void OnCreated() override;

private:
	void HandleSetCell(QVBaseCellScript &cell);
	void HandleCellClick(QVBaseCellScript &cell);
	void OnCloseClick();

	Ref<QVGridScript> mGrid; // filled in by the template

	std::vector<RecordRef<QVGame::HeadPortraitItem>> mSzHeadPortraitList;
	OnPlayerInfoHeadPorataitClick mOnPlayerInfoHeadPorataitClick;
	int mSelectHeadID = 1;

	DESCRIBED(UIPlayerInfoHeadPoratoit, Component)
};

class UIPlayerInfoHeadPoratoitSgl : public UIWindowSgl<UIPlayerInfoHeadPoratoitSgl, UIPlayerInfoHeadPoratoit> {
public:
	static void Open(OnPlayerInfoHeadPorataitClick callback);

	DESCRIBED(UIPlayerInfoHeadPoratoitSgl, WindowOpener)
};
