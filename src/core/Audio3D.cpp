#include "core/Audio3D.h"

#include "engine/World.h"

DESCRIBE(Audio3D)

Ref<AudioSource> Audio3D::Play3DSoundEffect(const AudioClip &clip, Object &go)
{
	Object &place = NewObject("Audio3D");
	AudioSource &source = place.Add<AudioSource>();
	source.clip = clip;
	source.spatialBlend = 1;
	source.leastDistance = 1;
	source.greatestDistance = 10;
	place.Add<Audio3D>().m_AudioSource = source;
	place.SetParent(go);
	place.SetPosition(go.Position());
	return source;
}

void Audio3D::OnFrame()
{
	if (!m_AudioSource->IsPlaying())
		Destroy(Ref<Object>(GetObject()));
}
