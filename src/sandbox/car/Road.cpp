#include "sandbox/car/Road.h"

#include "engine/LineRenderer.h"
#include "engine/Object.h"
#include "engine/Tag.h"
#include "engine/World.h"
#include "engine/input/Collider.h"

#define GLM_ENABLE_EXPERIMENTAL // newer versions of the library ask for it
#include <glm/gtx/spline.hpp>

#include <algorithm>

DESCRIBE(Road, width, points)

namespace {
// Returns a smooth closed curve through the points, in pieces of about this length.
std::vector<Vec3> CurveThrough(const std::vector<Vec3> &points, float pieceLength)
{
	std::vector<Vec3> curve;
	const std::size_t count = points.size();
	for (std::size_t i = 0; i < count; i++) {
		const Vec3 before = points[(i + count - 1) % count], from = points[i], to = points[(i + 1) % count],
				   after = points[(i + 2) % count];
		const int pieces = std::max(1, int(glm::distance(from, to) / pieceLength));
		for (int piece = 0; piece < pieces; piece++)
			curve.push_back(glm::catmullRom(before, from, to, after, float(piece) / pieces));
	}
	return curve;
}
}

void Road::OnCreated()
{
	const Ref<LineRenderer> band = GetObject().Get<LineRenderer>();
	band->width = width;
	band->points = CurveThrough(points, width / 3);
	// The end of the band overlaps its beginning.
	for (int i = 0; i < 3; i++)
		band->points.push_back(band->points[i]);
	for (std::size_t i = 0; i + 2 < band->points.size(); i++) {
		const Vec3 from = band->points[i], to = band->points[i + 1];
		Object &ground = NewObject("Ground");
		ground.SetParent(GetObject());
		ground.SetPosition((from + to) / 2.f);
		ground.SetForward(to - from);
		BoxCollider &box = ground.Add<BoxCollider>();
		box.SetSize({width, 0.04f, glm::distance(from, to) + 1});
		box.isTrigger = true;
		Tag::Set(ground, "Road");
	}
}
