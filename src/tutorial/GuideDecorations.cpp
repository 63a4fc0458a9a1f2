#include "tutorial/GuideDecorations.h"

#include "engine/motion/Tweens.h"

DESCRIBE(GuideAnimationPositionScript, isUseAllLocalPosition, mAnimationTra)
DESCRIBE(GuideContinueSpriteScript, mSprites)

void GuideAnimationPositionScript::OnFrame()
{
	if (!mAnimationTra)
		return;
	const Vec3 own = GetObject().LocalPosition(), other = mAnimationTra->LocalPosition();
	GetObject().SetLocalPosition(isUseAllLocalPosition ? other : Vec3(other.x, own.y, own.z));
}

void GuideContinueSpriteScript::RePlayAnimation()
{
	for (const Ref<AlphaTween> &fade : mSprites)
		if (fade)
			fade->Restart();
}
