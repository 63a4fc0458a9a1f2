#include "ui/UIFunctionListScript.h"

#include "engine/motion/Tweens.h"

DESCRIBE(UIFunctionListScript, mArrowBtn, mArrowIcon, OnBtnClick)

namespace {
constexpr float Aside = 0.9f, Folded = -147;
}

void UIFunctionListScript::SetBgSize(bool isShort)
{
	mPosition = isShort ? -302 : -379.6f;
	mArrowBtn->SetLocalPosition({Aside, mPosition, 0});
}

void UIFunctionListScript::OnBtnClick()
{
	isShowFunction = !isShowFunction;
	auto &tween = mArrowBtn->GetOrAdd<PositionTween>();
	tween.from = mArrowBtn->LocalPosition();
	tween.to = {Aside, isShowFunction ? mPosition : Folded, 0};
	tween.duration = 0.2f;
	tween.Restart();
	mArrowIcon->SetLocalScale({isShowFunction ? 1 : -1, 1, 1});
}
