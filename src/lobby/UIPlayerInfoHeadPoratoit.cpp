#include "lobby/UIPlayerInfoHeadPoratoit.h"

#include "config/PlayerFactory.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/ui/Sprite.h"
#include "lobby/Lobby.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "social/PublicId.h"
#include "ui/QVGridScript.h"
#include "ui/UIHeadPortrait.h"

DESCRIBE(UIPlayerInfoHeadPoratoitItem, mHeadPortrait, mHeadPortraitBorder)
DESCRIBE(UIPlayerInfoHeadPoratoit, mGrid, OnCloseClick)
DESCRIBE(UIPlayerInfoHeadPoratoitSgl)

namespace {
void KeepHead(int head)
{
	const RecordRef<PlayInfoData> own = OwnProfile();
	if (head == own->mPortraitID)
		return;
	own->mPortraitID = head;
	Preferences::SetInt(LocalConstKey::HeadID, head);
	PlayerSystem::SendChangePlayerInfoRequest(head, own->mName, own->mAge, SexOf(*own), own->mSignature);
	OwnPlayer::Get()->SetPlayInfoData(own);
}

const LobbyDoor headDoor(61503, [] { UIPlayerInfoHeadPoratoitSgl::Open(Bind<&KeepHead>()); });
}

void UIPlayerInfoHeadPoratoitSgl::Open(OnPlayerInfoHeadPorataitClick callback)
{
	if (Ref<UIPlayerInfoHeadPoratoit> window = UIWindowSgl::Open())
		window->Open(std::move(callback));
}

void UIPlayerInfoHeadPoratoitItem::SetDisPlay(const QVGame::HeadPortraitItem &row)
{
	mHeadPortraitID = row.mID;
	mHeadPortrait->SetDisplay(row.mIcon);
	SetNormal();
}

void UIPlayerInfoHeadPoratoitItem::SetNormal()
{
	mHeadPortraitBorder->SetSprite("tx_di1");
}

void UIPlayerInfoHeadPoratoitItem::SetHightLight()
{
	mHeadPortraitBorder->SetSprite("duiqi_0");
}

void UIPlayerInfoHeadPoratoit::OnCreated()
{
	mGrid->onSetCell.Set(Bind<&UIPlayerInfoHeadPoratoit::HandleSetCell>(this));
	mGrid->onCellClick.Set(Bind<&UIPlayerInfoHeadPoratoit::HandleCellClick>(this));
}

void UIPlayerInfoHeadPoratoit::Open(OnPlayerInfoHeadPorataitClick callback)
{
	mOnPlayerInfoHeadPorataitClick = std::move(callback);
	mSelectHeadID = Preferences::GetInt(LocalConstKey::HeadID, 1);
	mSzHeadPortraitList = PlayerFactory::GetInstance().GetHeadPortraitList();
	mGrid->SetCount(int(mSzHeadPortraitList.size()));
}

void UIPlayerInfoHeadPoratoit::HandleSetCell(QVBaseCellScript &cell)
{
	auto &item = static_cast<UIPlayerInfoHeadPoratoitItem &>(cell);
	item.SetDisPlay(*mSzHeadPortraitList.at(cell.Index()));
	if (item.HeadId() == mSelectHeadID)
		item.SetHightLight();
}

void UIPlayerInfoHeadPoratoit::HandleCellClick(QVBaseCellScript &cell)
{
	mSelectHeadID = static_cast<UIPlayerInfoHeadPoratoitItem &>(cell).HeadId();
}

void UIPlayerInfoHeadPoratoit::OnCloseClick()
{
	mOnPlayerInfoHeadPorataitClick(mSelectHeadID);
	UIPlayerInfoHeadPoratoitSgl::PopHidden();
}
