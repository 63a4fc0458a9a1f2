#include "lobby/guide/UILoginGuide.h"

#include "lobby/Lobby.h"
#include "lobby/guide/GuideVoice.h"
#include "model/BattleGuides.h"
#include "model/GameManager.h"
#include "net/Request.h"
#include "records/gs_progress.h"

DESCRIBE(UILoginGuide, mGameGuideObjs, mStartStepClose, OnStartGuideClick, OnCoustomFightClick, OnStartFightClick,
	OnLeftBtnClick, OnRightBtnClick)
DESCRIBE(UILoginGuideSgl)

namespace {
constexpr int Welcome = 0, Farewell = 7; // the steps that speak
constexpr int FightsOfOnesOwn = 4;       // the number of a guide in BattleGuides

void AnswerServer(bool isSkipped)
{
	SendRequest(GSProto::CMD_REQ_IF_SKIP_GUID, &GSProto::CSMessage::csReqIfSkip, {.bSkipGuid = isSkipped});
}

const LobbyDoor loginGuideDoor(61700, [] { UILoginGuideSgl::Open(Welcome); });
}

void UILoginGuideSgl::Open(int iStep)
{
	if (const Ref<UILoginGuide> window = UIWindowSgl::Open())
		window->SetDisplay(iStep);
}

void UILoginGuide::SetDisplay(int iStep)
{
	mIstep = iStep;
	CancelCalls<&UILoginGuide::PlayAudioFinish>();
	DoStep(iStep);
	isClick = iStep != Welcome && iStep != Farewell;
	if (isClick)
		return;
	mStartStepClose->SetActive(false);
	CallLater<&UILoginGuide::PlayAudioFinish>(guideVoice::Say(iStep == Welcome ? 11 : 6));
}

void UILoginGuide::DoStep(int iStep)
{
	for (int i = 0; i < int(mGameGuideObjs.size()); i++)
		mGameGuideObjs[i]->SetActive(i == iStep);
}

void UILoginGuide::PlayAudioFinish()
{
	if (mIstep != Welcome)
		return;
	mStartStepClose->SetActive(true);
	isClick = true;
}

void UILoginGuide::OnStartGuideClick()
{
	if (isClick)
		DoStep(1);
}

void UILoginGuide::OnCoustomFightClick()
{
	if (!BattleGuides::GetGuideOpen(FightsOfOnesOwn))
		BattleGuides::SetGuideOpen(FightsOfOnesOwn);
}

void UILoginGuide::OnLeftBtnClick()
{
	AnswerServer(true);
	guideVoice::BeQuiet();
	UILoginGuideSgl::Hidden();
}

void UILoginGuide::OnRightBtnClick()
{
	guideVoice::BeQuiet();
	AnswerServer(false);
}
