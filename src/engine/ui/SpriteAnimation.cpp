#include "engine/ui/SpriteAnimation.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Sprite.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SpriteAnimation, sprites, rate, isLooping, Play, Reset)

void SpriteAnimation::Reset()
{
	mPassed = 0;
	Show();
}

void SpriteAnimation::Show()
{
	const int shown = std::min<int>(mPassed, int(sprites.size()) - 1);
	const Ref<Sprite> sprite = GetObject().Get<Sprite>();
	if (sprite && shown >= 0)
		sprite->SetSprite(sprites[shown] ? std::string_view(sprites[shown]->name) : "");
}

void SpriteAnimation::OnAnimate()
{
	mPassed += Time::Delta() * rate;
	if (mPassed >= sprites.size()) {
		if (isLooping && !sprites.empty())
			mPassed = std::fmod(mPassed, float(sprites.size()));
		else
			SetEnabled(false);
	}
	Show();
}
