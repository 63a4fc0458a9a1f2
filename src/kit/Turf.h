#pragma once

#include "tilemap/QuilletMapBoundObject.h"

// Grass on top of a block. Its object's picture is seen where the open sky lies above, but not in what has been dug
// out.
class Turf : public QuilletMapBoundObject {
protected:
	void OnBindToMap() override;

	DESCRIBED(Turf, QuilletMapBoundObject)
};
