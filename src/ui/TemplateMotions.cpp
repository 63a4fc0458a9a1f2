#include "ui/TemplateMotions.h"

#include "engine/LineRenderer.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAnimation.h"

#include <algorithm>

DESCRIBE(UITouchRotate, RotateTarget, RotateSpeed, openAutomationRotate, RotateAngle)
DESCRIBE(UVMove, uSpeed, vSpeed)
DESCRIBE(WaitRotationScript, iRotationAngle)
DESCRIBE(BillBoard, mTargetCam)
DESCRIBE(CenterOnScaleScript, mCenterPosition, mCurPos, mCenterScale, mCommonScale, mWidth)
DESCRIBE(RelativePositonForAnimation, positons, transforms)
DESCRIBE(RealTimeParticle)
DESCRIBE(TrailRendererReSetScript, mTrailRenderer)
DESCRIBE(CustomUIClipper, m_targetPanel)
DESCRIBE(QVParticlSortOrderScript, sortOrder, DoAddSortOrder, DoSetSortOrder)
DESCRIBE(SpriteAnimationControlScript, playDelayTime, PlaySpriteAnimation)
DESCRIBE(QVWidgetColorScript, mColor, CloseEvent)
DESCRIBE(SkeldaAnimationControlScript, strAnimationIndex, strAnimations)
DESCRIBE(AnimationPlayScript, iTime, mAnimator)

void UITouchRotate::TouchDragged(Vec2 pixels)
{
	Object &target = RotateTarget ? *RotateTarget : GetObject();
	target.SetRotation(FromEuler({0, -pixels.x * RotateSpeed / 10, 0}) * target.Rotation());
}

void UITouchRotate::OnFrame()
{
	if (isDrag || !openAutomationRotate)
		return;
	constexpr float nearEnough = 1; // degrees
	Object &target = RotateTarget ? *RotateTarget : GetObject();
	const Quat rest = FromEuler({0, RotateAngle, 0}), now = target.Rotation();
	const float left = glm::degrees(2 * std::acos(glm::min(std::abs(glm::dot(now, rest)), 1.f)));
	target.SetRotation(
		left < nearEnough ? rest : glm::slerp(now, rest, glm::min(Time::Delta() * RotateSpeed / 20, 1.f)));
}

void UVMove::OnFrame()
{
	const Vec2 way = Vec2(uSpeed, vSpeed) * Time::Delta();
	if (Ref<Renderer> renderer = GetObject().Get<Renderer>())
		renderer->material.textureOffset = glm::fract(renderer->material.textureOffset + way);
	if (Ref<Picture> picture = GetObject().Get<Picture>()) {
		const Vec2 size(picture->part.Width(), picture->part.Height());
		const Vec2 corner = glm::fract(Vec2(picture->part.left, picture->part.bottom) + way);
		picture->part = {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
	}
}

void WaitRotationScript::Rotate()
{
	GetObject().SetLocalRotation(GetObject().LocalRotation() * FromEuler({0, 0, -iRotationAngle}));
}

void BillBoard::OnFrame()
{
	const Vec3 away = GetObject().Position() - mTargetCam->Position();
	if (away.x != 0 || away.z != 0)
		GetObject().SetForward({away.x, 0, away.z});
}

void CenterOnScaleScript::OnFrame()
{
	GetObject().SetPosition(mCurPos->Position());
	const float part = glm::min(glm::distance(GetObject().Position(), mCenterPosition->Position()) / mWidth, 1.f);
	GetObject().SetLocalScale(Vec3(glm::mix(mCenterScale, mCommonScale, part)));
}

void RelativePositonForAnimation::OnFrame()
{
	for (std::size_t i = 0; i < std::min(positons.size(), transforms.size()); i++)
		if (transforms[i])
			transforms[i]->SetLocalPosition(positons[i]);
}

void RealTimeParticle::OnFrame()
{
	if (Ref<ParticleSystem> particles = GetObject().Get<ParticleSystem>())
		particles->Advance(Time::UnscaledDelta() - Time::Delta());
}

void TrailRendererReSetScript::OnEnabled()
{
	if (const Ref<TrailRenderer> trail = mTrailRenderer ? mTrailRenderer : GetObject().Get<TrailRenderer>())
		trail->Clear();
}

void CustomUIClipper::Clip()
{
	constexpr std::string_view shaders[] = {
		"Custom/Alpha Blend Clip", "Custom/Particles Additive Clip", "Skelda/Skeleton Fill"};
	if (!m_targetPanel || !m_targetPanel->IsClipping())
		return;
	for (const auto &component : GetObject().Components()) {
		auto *renderer = dynamic_cast<Renderer *>(component.get());
		if (renderer && std::ranges::count(shaders, renderer->material.Shader())) {
			renderer->material.SetNumber("_isUseArea", 1);
			renderer->material.SetVector("_Area", CalcClipArea());
		}
	}
}

// Returns the region of the panel in the world.
Rect CustomUIClipper::CalcClipArea() const
{
	const Rect region = m_targetPanel->Region();
	const Vec3 low = m_targetPanel->GetObject().ToWorld({region.left, region.bottom, 0}),
			   high = m_targetPanel->GetObject().ToWorld({region.right, region.top, 0});
	return {low.x, low.y, high.x, high.y};
}

void QVParticlSortOrderScript::DoAddSortOrder()
{
	Renderer::AddToSortingOrder(GetObject(), sortOrder);
}

void QVParticlSortOrderScript::DoSetSortOrder()
{
	if (Ref<Renderer> renderer = GetObject().Get<Renderer>())
		renderer->sortingOrder = sortOrder;
}

void SpriteAnimationControlScript::OnStart()
{
	CallEvery<&SpriteAnimationControlScript::PlaySpriteAnimation>(0, playDelayTime);
}

void SpriteAnimationControlScript::PlaySpriteAnimation()
{
	if (Ref<SpriteAnimation> sprites = GetObject().Get<SpriteAnimation>()) {
		sprites->Reset();
		sprites->Play();
	}
}

void QVWidgetColorScript::OnFrame()
{
	if (Ref<Widget> widget = GetObject().Get<Widget>())
		widget->color = mColor;
}

void QVWidgetColorScript::CloseEvent()
{
	Destroy(GetObject());
}

void SkeldaAnimationControlScript::OnFrame()
{
	const std::size_t place = strAnimationIndex - 1;
	if (strAnimationIndex == strCurrentIndex || place >= strAnimations.size())
		return;
	strCurrentIndex = strAnimationIndex;
	if (Ref<SkeletalAnimation> figure = GetObject().Get<SkeletalAnimation>())
		figure->SetAnimation(strAnimations[place], true);
}

void AnimationPlayScript::OnFrame()
{
	if (iTime >= 0)
		iTime -= Time::Delta();
	if (iTime < 0 && mAnimator)
		mAnimator->SetEnabled(true);
}
