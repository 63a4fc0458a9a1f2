#include "board/FenroTrashScript.h"

#include "board/BoardView.h"
#include "board/FixedSpriteInCameraScript.h"
#include "config/LocManager.h"
#include "engine/Camera.h"
#include "engine/MeshRenderer.h"
#include "engine/input/Cast.h"
#include "engine/motion/Animator.h"
#include "engine/ui/UIRoot.h"
#include "model/OwnPlayer.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(FenroTrashScript, mBin, TrashAnimationFinish)

namespace {
constexpr int FirstLevel = 7;
constexpr Color RedColor{1, 0.4f, 0.35f, 1};
}

void FenroTrashScript::OnCreated()
{
	mBin->GetOrAdd<FixedSpriteInCameraScript>();
}

void FenroTrashScript::SetTrashState(TrashState state)
{
	const Ref<OwnPlayer> player = OwnPlayer::Get();
	if (state == mState || (player && player->mPlayInfoData->mPlayerLevel < FirstLevel))
		return;
	mState = state;
	mBin->SetActive(state != TrashState_Hidden);
	SetColor(state == TrashState_Red ? RedColor : Color());
	// The animation is rewound even where the bin then stands still: it was small and pale when it was last hidden.
	Animator &animator = *mBin->Get<Animator>();
	animator.SetEnabled(state == TrashState_Del);
	animator.Play("Trash");
}

void FenroTrashScript::SetColor(Color color)
{
	for (const Ref<MeshRenderer> &renderer : mBin->GetAllBelow<MeshRenderer>(true))
		renderer->SetColor(color);
}

void FenroTrashScript::Open(Handler<bool> answered)
{
	SetTrashState(TrashState_Normal);
	mAnswered = std::move(answered);
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_YES_NO,
							  .mTitle = texts.GetText(enLanguage::KEY_GIFT_AD_6_NAME),
							  .mContent = texts.GetText(enLanguage::KEY_THROW_AWAY),
							  .mLeftBtnDes = texts.GetText(enLanguage::KEY_GIFT_AD_8_NAME),
							  .mRightBtnDes = texts.GetText(enLanguage::KEY_GIFT_AD_9_NAME),
							  .mShowClose = false,
							  .mHarm = enMessageBoxHarm::Left},
		Bind<&FenroTrashScript::HandMessageClick>(this));
}

void FenroTrashScript::Forget()
{
	mAnswered = {};
	SetTrashState(TrashState_Hidden);
}

void FenroTrashScript::HandMessageClick(enClickType answer)
{
	// The right button says "Cancel" and comes here as YES: the player keeps the element.
	Answer(answer != enClickType::enType_YES);
	UIMessageBoxSgl::PopHidden();
}

void FenroTrashScript::Answer(bool isThrownAway)
{
	if (!mAnswered)
		return;
	SetTrashState(isThrownAway ? TrashState_Del : TrashState_Hidden);
	std::exchange(mAnswered, {})(isThrownAway);
}

bool FenroTrashScript::IsUnder(Vec2 pixel) const
{
	const Ref<Camera> board = boardView::Eye();
	return board && CastRay(board->ScreenToRay(pixel), MaskOf({"Bullet"}), 100);
}

void FenroTrashScript::OnLate()
{
	if (mAnswered && !UIMessageBoxSgl::GetOpen())
		Answer(false);
}
