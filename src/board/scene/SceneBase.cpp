#include "board/scene/SceneBase.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "engine/Colored.h"
#include "engine/Renderer.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "model/PlayerFactory.h"
#include "tilemap/Block.h"

#include <cmath>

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

void SceneBase::SetAnimator()
{
	if (GetObject().ChildCount() == 0)
		return;
	Object &model = GetObject().Child(0);
	if (const Ref<ScaleTween> running = model.Get<ScaleTween>(); running && running->IsEnabled())
		return;
	auto &tween = model.GetOrAdd<ScaleTween>();
	tween.from = model.LocalScale();
	tween.to = tween.from + Vec3(0, std::abs(tween.from.y) * 0.25f, 0);
	tween.duration = 0.5f;
	tween.method = TweenMethod::EaseInOut;
	tween.curve = {{0, 0}, {0.5f, 1}, {1, 0}};
	tween.Restart();
}

bool SceneBase::BelongsTo(const Ref<Object> &block) const
{
	const Ref<Block> own = GetObject().GetAbove<Block>();
	return own && block == Ref<Object>(own->GetObject());
}

void SceneBase::HandleBlockPutSuccess(int, const Value &put)
{
	const auto *end = put.As<EventArgs_MapEditEnd>();
	if (!end || !BelongsTo(end->blockObj))
		return;
	SetAnimator();
	if (const auto &row = PlayerFactory::GetInstance().GetBlockItem(end->blockId))
		QVAudioSgl::GetInstance().PlayUISoundEffect(row->mBlockPutSoundID);
}

void SceneBase::HandlePickup(int, const Value &block)
{
	SetEditState(BelongsTo(block.AsRef<Object>()));
}

void SceneBase::SetEditState(bool bSelected)
{
	if (bSelected == mIsSelect)
		return;
	mIsSelect = bSelected;
	mSelectedSince = Time::Real();
	if (!bSelected)
		Tint(1);
	const Ref<Object> arrow = GetObject().Find(Arrow);
	if (!arrow)
		return;
	auto &pulse = arrow->GetOrAdd<ScaleTween>();
	pulse.to = pulse.from * 1.2f;
	pulse.style = TweenStyle::BackAndForth;
	pulse.Restart();
	pulse.SetEnabled(bSelected);
	arrow->SetActive(bSelected);
}

// It breathes between half dark and its own colours.
void SceneBase::OnFrame()
{
	if (mIsSelect)
		Tint(0.75f - 0.25f * std::cos(float(Time::Real() - mSelectedSince) * 3.1415927f));
}

void SceneBase::Tint(float brightness)
{
	for (const Ref<Renderer> &renderer : GetObject().GetAllBelow<Renderer>()) {
		const std::string &name = renderer->GetObject().Name();
		if (name != Arrow && name != "shadow")
			renderer->SetColor({brightness, brightness, brightness, 1});
	}
}
