#include "ui/UIInvatationMessageBoxSgl.h"

#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "config/SegmentManager.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "records/gs_battle_room.h"
#include "ui/UITextureInfo.h"

DESCRIBE(UIInvatationMessageBoxScript, mContent, mHead, mRankObj, mDanObj, mLabelLevel, mRankStars, mRankMaxStars)
DESCRIBE(UIInvatationMessageBoxSgl)

namespace {
// All other battles are between teams.
bool IsForSinglePlayers(int rule)
{
	return rule == GSProto::enRoomGameRule_Misc || rule == GSProto::enRoomGameRule_OnePKOne ||
		   rule == GSProto::enRoomGameRule_Survive || rule == GSProto::enRoomGameRule_StarFight;
}

void ShowFirst(const std::vector<Ref<Object>> &stars, int count)
{
	for (int i = 0; i < int(stars.size()); i++)
		stars[i]->SetActive(i < count);
}
}

void UIInvatationMessageBoxSgl::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	if (Ref<UIInvatationMessageBoxScript> box = UIWindowSgl::Open())
		box->Open(data, std::move(callback));
}

void UIInvatationMessageBoxScript::ShowBody(const MessageBoxData &data)
{
	const LocManager &texts = LocManager::GetInstance();
	const PlayerFactory &players = PlayerFactory::GetInstance();
	mContent->SetText(data.mContent);
	const std::string head = players.GetHeadPortraitIcon(data.mHeadID);
	mHead->SetDisplay(head.empty() ? players.GetHeadPortraitIcon(1) : head);

	const bool isSingle = IsForSinglePlayers(data.mRoomRule);
	const auto &own = SegmentManager::GetInstance().GetSegmentItem(data.mRank);
	const auto &team = TeamSegmentManager::GetInstance().GetSegmentItem(data.mDanID);
	mRankObj->SetActive(isSingle && own);
	mDanObj->SetActive(!isSingle && team);
	mLabelLevel->SetText("");
	if (isSingle && own)
		mLabelLevel->SetText(texts.GetText(own->mName));
	if (!isSingle && team)
		mLabelLevel->SetText(texts.GetText(team->mName) + " " + texts.GetText(team->mNameDes));
	ShowFirst(mRankStars, isSingle && own ? data.mRankStar : 0);
	ShowFirst(mRankMaxStars, isSingle && own ? own->mMaxStar : 0);
}
