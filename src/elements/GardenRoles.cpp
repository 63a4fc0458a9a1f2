#include "elements/GardenRoles.h"

#include "board/BoardView.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/Camera.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Renderer.h"
#include "engine/Time.h"
#include "engine/WorldText.h"
#include "engine/motion/Animator.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/motion/Tweens.h"
#include "garden/rules/Board.h"

#include <algorithm>

DESCRIBE(Role3DBlock, mType, vMovePoints, mBubble, fSpeed, mRoleID, RandomPlayAnimationFinish, RandTalk)
DESCRIBE(RoleBlock, mType)
DESCRIBE(RoleShadowScript, mShade)

namespace {
constexpr const char *strAnimationNames[] = {"show01", "show02"};
constexpr float Arrived = 0.1f;
constexpr Vec3 ToSun{-0.2f, 0.8f, 0.5f};
// Shadows fall to the right and backwards, and are as short as those in the elements' pictures.
constexpr float Flatness = 0.45f;

// Puts a figure as high as an element on its cell, so that lower rows cover it.
void FixPositionY(Object &role)
{
	const Board *board = TheBoard();
	if (!board)
		return;
	Vec3 place = role.Position();
	place.y = boardView::PlaceOf(board->GetLand(), boardView::CellAt(board->GetLand(), place)).y;
	role.SetPosition(place);
}

Vec2 OnGround(const Object &object)
{
	return {object.Position().x, object.Position().z};
}
}

void Role3DBlock::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&Role3DBlock::HandleLanguageEvent>(this));
	mAnimator = GetObject().GetBelow<Animator>();
	if (mType == RoleBlockType_Normal)
		RandomPlayAnimation();
	else if (vMovePoints.size() > 1)
		PlayMoveAnimation();
}

void Role3DBlock::RandomPlayAnimation()
{
	iAnimationIndex = 1 - iAnimationIndex;
	mAnimator->Play(strAnimationNames[iAnimationIndex]);
}

void Role3DBlock::RandomPlayAnimationFinish()
{
	mAnimator->Play("stand");
	CallLater<&Role3DBlock::RandomPlayAnimation>(RandomInt(3, 8));
}

// Walks to the next point, and from the last one back. The figure looks where it goes.
void Role3DBlock::PlayMoveAnimation()
{
	isMove = true;
	mAnimator->Play("move");
	if (iCurrrentMoveIndex + 1 == int(vMovePoints.size()))
		isPositiveCycle = false;
	else if (iCurrrentMoveIndex == 0)
		isPositiveCycle = true;
	iCurrrentMoveIndex += isPositiveCycle ? 1 : -1;
	Object &figure = mAnimator->GetObject();
	Vec3 scale = figure.LocalScale();
	const bool goesLeft = OnGround(*vMovePoints[iCurrrentMoveIndex]).x < OnGround(GetObject()).x;
	scale.x = goesLeft ? -glm::abs(scale.x) : glm::abs(scale.x);
	figure.SetLocalScale(scale);
}

void Role3DBlock::MoveAnimationFinish()
{
	isMove = false;
	mAnimator->Play("stand");
	CallLater<&Role3DBlock::PlayMoveAnimation>(RandomInt(3, 8));
}

void Role3DBlock::OnFrame()
{
	if (!isMove)
		return;
	const Vec2 way = OnGround(*vMovePoints[iCurrrentMoveIndex]) - OnGround(GetObject());
	const float length = glm::length(way);
	if (length < Arrived)
		return MoveAnimationFinish();
	const Vec2 step = way / length * std::min(length, fSpeed * Time::Delta());
	GetObject().SetPosition(GetObject().Position() + Vec3(step.x, 0, step.y));
}

void Role3DBlock::OnLate()
{
	FixPositionY(GetObject());
}

void Role3DBlock::RandTalk()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_UI_CLICK);
	const auto &row = TankFactory::GetInstance().GetRoleItem(mRoleID);
	if (mIsTalking || !row)
		return;
	QVAudioSgl::GetInstance().PlayUISoundEffect(row->mRoleVoice);
	const std::vector<int> lines = Global::SplitToIntArray(row->mRoleTalkLocalID, '#');
	if (lines.empty())
		return;
	mIsTalking = true;
	mBubble->GetBelow<WorldText>(true)->text = TextOf(lines[RandomInt(0, lines.size())]);
	mBubble->SetActive(true);
	BringBubbleIntoView();
	ScaleBubble(0, 1);
	CallLater<&Role3DBlock::RandTalkFinish>(RandomInt(5, 10));
}

// Moves the speech bubble of a figure at the side of the view, so that it does not lie below the buttons there.
void Role3DBlock::BringBubbleIntoView()
{
	constexpr float HalfWidth = 2.1f, Doors = 0.09f;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Ref<Camera> camera = manager ? manager->EditCamera() : nullptr;
	if (!camera)
		return;
	const float left = camera->ViewportToWorld({Doors, 0.5f, 0}).x + HalfWidth;
	const float right = camera->ViewportToWorld({1 - Doors, 0.5f, 0}).x - HalfWidth;
	Vec3 place = mBubble->Position();
	place.x = left < right ? std::clamp(GetObject().Position().x, left, right) : GetObject().Position().x;
	mBubble->SetPosition(place);
}

void Role3DBlock::RandTalkFinish()
{
	CancelCalls<&Role3DBlock::RandTalkFinish>();
	if (std::exchange(mIsTalking, false))
		ScaleBubble(1, 0);
}

void Role3DBlock::HandleLanguageEvent()
{
	RandTalkFinish();
}

void Role3DBlock::ScaleBubble(float from, float to)
{
	auto &growth = mBubble->GetOrAdd<ScaleTween>();
	growth.from = Vec3(from);
	growth.to = Vec3(to);
	growth.duration = 0.2f;
	growth.curve = to > from ? Curve{{0, 0}, {0.8f, 1.2f}, {1, 1}} : Curve();
	growth.Restart();
}

void RoleBlock::OnCreated()
{
	mSkeletonAnimation = GetObject().Get<SkeletalAnimation>();
	if (mType == RoleBlockType_Normal)
		RandomPlayAnimation();
}

void RoleBlock::RandomPlayAnimation()
{
	iAnimationIndex = 1 - iAnimationIndex;
	mSkeletonAnimation->SetAnimation(strAnimationNames[iAnimationIndex], false);
	mSkeletonAnimation->AddCompletionHandler(Bind<&RoleBlock::RandomPlayAnimationFinish>(this));
}

void RoleBlock::RandomPlayAnimationFinish()
{
	mSkeletonAnimation->RemoveCompletionHandler(Bind<&RoleBlock::RandomPlayAnimationFinish>(this));
	mSkeletonAnimation->SetAnimation("stand", true);
	CallLater<&RoleBlock::RandomPlayAnimation>(RandomInt(10, 15));
}

void RoleBlock::OnLate()
{
	FixPositionY(GetObject());
}

void RoleShadowScript::OnCreated()
{
	mMatList = GetObject().GetAllBelow<Renderer>();
}

void RoleShadowScript::OnDraw(const DrawContext &context)
{
	// One shadow for the whole figure: parts that lie over it, such as closed eyes, cast none of their own.
	const auto body =
		std::ranges::find_if(mMatList, [](const Ref<Renderer> &part) { return part && part->IsRunning(); });
	if (body == mMatList.end())
		return;
	const Object &figure = (*body)->GetObject();
	Placement lying = context.Lying(figure);
	const float height = glm::length(Vec3(figure.WorldMatrix()[2]));
	lying.up = context.view.Direction(Vec3(-ToSun.x, 0, ToSun.z * Flatness) * (height / ToSun.y));
	context.list.Add(context.OrderOf(GetObject()), lying, (*body)->LocalArea(), mShade.texture,
		{.color = {1, 1, 1, context.alpha}, .clip = context.clip});
}
