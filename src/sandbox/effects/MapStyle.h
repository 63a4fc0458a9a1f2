#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"

class Renderer;

// The backdrop of a battle, which its level chooses.
class MapStyle : public QVMonoSignleton<MapStyle> {
public:
	void InitMap();

private:
	Ref<Renderer> mMap2D;
	Ref<Object> m2DMapObj;

	DESCRIBED(MapStyle, Component)
};
