#include "tutorial/RoleDialogScript.h"

#include "config/LocManager.h"
#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "engine/MainQueue.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/WidgetTouch.h"
#include "tutorial/GuideWindows.h"
#include "ui/UIRichText.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(RoleDialogScript, mTextureLeftInfo, mTextureRightInfo, mLeftTalkObj, mRightTalkObj, mShopTalkObj,
	DialogTalkRefresh, OnSkipClick)

namespace {
constexpr int Right = 0, Left = 1; // who speaks
constexpr float ExitTime = 1;
constexpr float EntranceTime = 2.5f;
constexpr int Someone = 1951;
constexpr char SomeonesPicture[] = "juese_1";
constexpr float FigureScale = 35;
constexpr int FigureOrder = 202;
}

void RoleDialogScript::Open(int guide, int dialogId, const OnRoleDialogFinish &finish, float fWaitTime)
{
	Begin(guide, GuideFactory::GetInstance().GetGuideDialogSentenceList(dialogId), finish, fWaitTime);
}

void RoleDialogScript::Open(int guide, const std::string &text, const OnRoleDialogFinish &finish, float fWaitTime)
{
	QVGame::GuideDialogSentenceItem row;
	row.mIsFriend = Right;
	row.mNameLoc = Someone;
	row.mTexture = SomeonesPicture;
	Begin(guide, {{row, text}}, finish, fWaitTime);
}

void RoleDialogScript::Begin(
	int guide, std::vector<DialogData> lines, const OnRoleDialogFinish &finish, float fWaitTime)
{
	FinishRoleDialog(); // ends an earlier talk
	CancelAllCalls();
	mHeldTasks.emplace();
	isExiting = isAnimationing = false;
	fTime = fWaitTime;
	mGuide = guide;
	mIndex = 0;
	mOnRoleDialog = finish;
	mEventActionList = std::move(lines);
	DialogTalkRefresh();
	if (Ref<Animator> animator = GetObject().Get<Animator>(); animator && !isExiting)
		animator->Play("RoleDialogStart");
}

void RoleDialogScript::DialogTalkRefresh()
{
	if (isAnimationing)
		return;
	if (mIndex < int(mEventActionList.size()))
		return ShowLine(mEventActionList[mIndex++]);
	if (fTime > 0 || isExiting)
		return;
	isExiting = true;
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("RoleDialogEnd");
	CallLater<&RoleDialogScript::OnCloseClick>(ExitTime);
}

void RoleDialogScript::ShowLine(const DialogData &line)
{
	WidgetTouch::AskAnew(); // the second click of a double click does not turn the page unread
	const QVGame::GuideDialogSentenceItem &row = *line.dialogSentenceItem;
	RoleTextureDraw(row.mTexture, row.mTexture2, row.mIsFriend);
	const Ref<Object> talking = row.mSpecialBg == 1     ? mShopTalkObj
								: row.mIsFriend == Left ? mLeftTalkObj
														: mRightTalkObj;
	for (const Ref<Object> &frame : {mLeftTalkObj, mRightTalkObj, mShopTalkObj})
		frame->SetActive(frame == talking);
	if (Ref<ScaleTween> bounce = talking->Get<ScaleTween>())
		bounce->Restart();
	const LocManager &texts = LocManager::GetInstance();
	talking->Find("RichText")
		->Get<UIRichText>()
		->Set(line.strContext.empty() ? texts.GetText(row.mContextID) : line.strContext);
	if (Ref<Object> name = talking->Find("LabelName"))
		name->Get<Label>()->SetText(texts.GetText(row.mNameLoc));
	QVAudioSgl::GetInstance().PlayUISoundEffect(row.mSound);
}

void RoleDialogScript::OnSkipClick()
{
	mIndex = mEventActionList.size();
	DialogTalkRefresh();
}

void RoleDialogScript::OnFrame()
{
	fTime = std::max(0.f, fTime - Time::Delta());
}

void RoleDialogScript::OnCloseClick()
{
	GetObject().SetActive(false);
}

void RoleDialogScript::OnDisabled()
{
	CancelAllCalls();
	CallLater<&RoleDialogScript::FinishRoleDialog>(0.1f);
}

// The handler may open the next overlay, so it is called when this one is gone.
void RoleDialogScript::OnDestroyed()
{
	if (mOnRoleDialog)
		CallOnMain([finish = std::exchange(mOnRoleDialog, {}), guide = mGuide] { finish(guide); });
	mHeldTasks.reset();
}

void RoleDialogScript::FinishRoleDialog()
{
	const OnRoleDialogFinish finish = std::exchange(mOnRoleDialog, {});
	finish(mGuide);
	if (GetObject().IsActive())
		return;
	mHeldTasks.reset();
	RoleDialogSgl::Hidden();
}

void RoleDialogScript::RoleTextureDraw(const std::string &left, const std::string &right, int side)
{
	SetRole(left, *mTextureLeftInfo);
	SetRole(right, *mTextureRightInfo);
	RoleTextureAnimation(side == Left, *mTextureLeftInfo);
	RoleTextureAnimation(side == Right, *mTextureRightInfo);
}

// Makes a portrait bright and a little larger while its person speaks, and dark while the other one does.
void RoleDialogScript::RoleTextureAnimation(bool isActive, UITextureInfo &portrait)
{
	Object &object = portrait.GetObject();
	if (Ref<Widget> picture = object.Get<Widget>())
		picture->SetColor(isActive ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
	auto &nearer = object.GetOrAdd<ScaleTween>();
	nearer.from = object.LocalScale();
	nearer.to = Vec3(isActive ? 1.1f : 1);
	if (isActive)
		nearer.duration = 10;
	nearer.Restart();
}

// Shows one of the two people: a picture, or a figure and what it does, as "name#animation".
void RoleDialogScript::SetRole(const std::string &name, UITextureInfo &portrait)
{
	Object &object = portrait.GetObject();
	if (object.ChildCount() > 0)
		DestroyNow(Ref<Object>(object.Child(0)));
	const std::vector<std::string> parts = Split(name, '#');
	const bool isPicture = parts.size() == 1 && !name.empty();
	object.SetActive(!name.empty());
	object.Get<Widget>()->SetEnabled(isPicture);
	if (isPicture)
		portrait.SetDisplay(name);
	else if (parts.size() > 1)
		ShowFigure(parts[0], parts[1], object);
}

void RoleDialogScript::ShowFigure(std::string_view figure, std::string_view animation, Object &portrait)
{
	const Ref<Object> object =
		AddChild(portrait, AssetBundleMgr::GetAssetObject(BundleKind::BattleTank, figure).Template());
	if (!object)
		return;
	const bool isGreatEntrance = mEventActionList[mIndex - 1].dialogSentenceItem->mSpecialBg > 0;
	object->SetLocalScale(Vec3(isGreatEntrance ? FigureScale : -FigureScale, FigureScale, FigureScale));
	if (const Ref<SkeletalAnimation> dance = object->GetBelow<SkeletalAnimation>()) {
		dance->sortingOrder = FigureOrder;
		dance->SetAnimation(animation, true);
	}
	if (!isGreatEntrance)
		return;
	if (const Ref<Object> confetti =
			AddChild(*object, AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, "ui_lihua").Template())) {
		confetti->SetLocalPosition({1.1f, 7.2f, 0});
		confetti->SetLocalScale(Vec3(1 / FigureScale)); // the effect is made for the units of the screens
		for (const Ref<ParticleSystem> &part : confetti->GetAllBelow<ParticleSystem>())
			part->Play();
	}
	isAnimationing = true;
	CallLater<&RoleDialogScript::EndAnimation>(EntranceTime);
}
