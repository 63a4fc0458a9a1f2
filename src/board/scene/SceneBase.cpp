#include "board/scene/SceneBase.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "engine/Colored.h"
#include "engine/Renderer.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "tilemap/Block.h"

#include <algorithm>
#include <cmath>
#include <string_view>

DESCRIBE(SceneBase, ID)
DESCRIBE(SceneGround)
DESCRIBE(SceneBrick)
DESCRIBE(SceneBlocking)
DESCRIBE(SceneRiverBrick)
DESCRIBE(SceneGrass)
DESCRIBE(SceneTower)
DESCRIBE(SceneBuilding)
DESCRIBE(SceneCrystal)
DESCRIBE(SceneBullet)

namespace {
constexpr const char *Arrow = "jiantou";
constexpr std::string_view withoutGlow[] = {Arrow, "shadow", "mianpian"};
}

void SceneBase::OnCreated()
{
	if (mArrival == Arrival::SwellsOnBoards && !TileMapEditorManager::HasInstance())
		return SetEnabled(false);
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_MAP_EDIT_PICKUP_BLOCK, Bind<&SceneBase::HandlePickup>(this))
		.SubscribeEvent(EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS, Bind<&SceneBase::HandleBlockPutSuccess>(this));
}

void SceneBase::OnStart()
{
	if (mArrival != Arrival::Quiet)
		SetAnimator();
}

// Creates the tween that makes the model swell, if there is none yet. The model grows upwards, whichever way it lies in
// its object.
Ref<ScaleTween> SceneBase::PutAnimation(float growth)
{
	if (mTweenScale || GetObject().ChildCount() == 0)
		return mTweenScale;
	Object &model = GetObject().Child(0);
	auto &tween = model.GetOrAdd<ScaleTween>();
	tween.SetEnabled(false);
	tween.from = model.LocalScale();
	tween.to = tween.from + glm::abs(FromEuler({model.LocalAngles().x, 0, 0}) * Vec3(0, tween.from.y * growth, 0));
	tween.duration = 0.5f;
	tween.method = TweenMethod::EaseInOut;
	tween.curve = {{0, 0}, {0.5f, 1}, {1, 0}};
	return mTweenScale = tween;
}

void SceneBase::SetAnimator()
{
	if (const Ref<ScaleTween> tween = PutAnimation(0.25f); tween && !tween->IsEnabled())
		tween->Restart();
}

bool SceneBase::BelongsTo(const Ref<Object> &block) const
{
	const Ref<Block> own = GetObject().GetAbove<Block>();
	return own && block == Ref<Object>(own->GetObject());
}

void SceneBase::HandleBlockPutSuccess(const EventArgs_MapEditEnd &end)
{
	if (!BelongsTo(end.blockObj))
		return;
	if (const Ref<ScaleTween> tween = PutAnimation(0.25f))
		tween->Restart();
	if (const auto &row = PlayerFactory::GetInstance().GetBlockItem(end.blockId))
		QVAudioSgl::GetInstance().PlayUISoundEffect(row->mBlockPutSoundID);
}

void SceneBase::HandlePickup(const Ref<Object> &block)
{
	SetEditState(BelongsTo(block));
}

void SceneBase::SetEditState(bool bSelected)
{
	if (!bSelected)
		Tint(1);
	if (bSelected != mIsSelect)
		mSelectedSince = Time::Real();
	mIsSelect = bSelected;

	const Ref<Object> arrow = GetObject().Find(Arrow);
	if (!arrow)
		return;
	if (bSelected && !mTweenScaleJiantou) {
		auto &pulse = arrow->GetOrAdd<ScaleTween>();
		pulse.from = arrow->LocalScale();
		pulse.to = pulse.from * 1.2f;
		pulse.style = TweenStyle::BackAndForth;
		mTweenScaleJiantou = pulse;
	}
	if (arrow->IsActive() == bSelected)
		return;
	arrow->SetActive(bSelected);
	SetArrowPulsing(false);
}

void SceneBase::SetArrowPulsing(bool isPulsing)
{
	if (!mTweenScaleJiantou)
		return;
	mTweenScaleJiantou->SetEnabled(isPulsing);
	mTweenScaleJiantou->GetObject().SetLocalScale(mTweenScaleJiantou->from);
}

void SceneBase::InitSelectedEffect()
{
	if (!mMeshRenderers.empty())
		return;
	for (const Ref<Renderer> &renderer : GetObject().GetAllBelow<Renderer>()) {
		const Object &shown = renderer->GetObject();
		const bool isBelowArrow = shown.Parent() && shown.Parent()->Name() == Arrow;
		if (!isBelowArrow && std::ranges::find(withoutGlow, shown.Name()) == std::end(withoutGlow))
			mMeshRenderers.push_back(renderer);
	}
}

// While the object is selected, its colours pulse between half and full brightness.
void SceneBase::OnFrame()
{
	if (mIsSelect)
		Tint(0.75f - 0.25f * std::cos(float(Time::Real() - mSelectedSince) * 3.1415927f));
}

void SceneBase::Tint(float brightness)
{
	for (const Ref<Renderer> &renderer : mMeshRenderers)
		if (renderer)
			renderer->SetColor({brightness, brightness, brightness, 1});
}
