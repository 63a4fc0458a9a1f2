#include "elements/RecyclingAction.h"

#include "board/RecyclingUI.h"
#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/AfterClickOpetation.h"
#include "elements/BlockGains.h"
#include "elements/TimerDisappear.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "model/ElementNames.h"
#include "model/SpecialActivity.h"

DESCRIBE(RecyclingAction)

namespace {
constexpr float Height = 0.5f;

bool AreMerchantsHere()
{
	return CurrentSpecialActivity().kind == eSAT_PearlMerchants;
}
}

int RecyclingAction::WhatMerchantsBuy()
{
	return TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_ACTIVITY_PEARL_ID)).value_or(0);
}

void RecyclingAction::Init()
{
	Listen({EVENT_MAP_TOUCH_BLOCK, Bind<&RecyclingAction::HandleTouchElement>(this)});
	BearMark("PearlActivityIcon", &AreMerchantsHere);
	m_RecyclingUI = AddOver("RecyclingUI", {0, Height, 0})->Get<RecyclingUI>();
	Hide();
}

bool RecyclingAction::AnswersTap() const
{
	return AreMerchantsHere();
}

void RecyclingAction::Hide()
{
	m_RecyclingUI->GetObject().SetActive(false);
}

void RecyclingAction::HandleMapClickBlockEvent(const Ref<Object> &block)
{
	if (!IsSelf(block))
		return Hide();
	const QVGame::ElementItem &row = Row();
	if (!AreMerchantsHere() || GetObject().Get<TimerDisappear>())
		return;
	m_RecyclingUI->Show(ElementNameLocID(row.mBlockName), ElementNameLocID(row.mActionLockDes), row.mDisappearGainGold,
		Bind<&RecyclingAction::OnBtnCallBack>(this));
	AdjustCamera();
}

void RecyclingAction::HandleTouchElement(const Ref<Object> &block)
{
	if (!block)
		Hide();
}

void RecyclingAction::OnBtnCallBack()
{
	Hide();
	const Ref<AfterClickOpetation> end = GetObject().Get<AfterClickOpetation>();
	if (!end || !AreMerchantsHere())
		return;
	QVAudioSgl::GetInstance().PlayUISoundEffect(
		ElementFactory::GetInstance().GetBeActionTargetSFX(ElementId(), OpenMap::m_ActivityBlockSkinId));
	RecyclingGetGold(GetObject());
	end->SetElementAfterClick(0, false);
	end->OnTriggerAfterClick();
}
