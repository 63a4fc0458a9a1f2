#include "tilemap/CameraHandler.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/draw/Window.h"
#include "engine/input/Touches.h"
#include "support/BoardScene.h"
#include "support/Scene.h"

#include <gmock/gmock.h>

// A person looks around on the home board, on which one flower grows.
class CameraHandlerTest : public BoardScene {
protected:
	CameraHandlerTest() { AnswerWith({{flower, 601}}); }

	// How far the ground has moved on the screen since the last call.
	Vec2 Moved()
	{
		const Vec2 now = PlaceOf({20, 20});
		return now - std::exchange(mBefore, now);
	}
	Vec2 Centre() { return PlaceOf({22, 22}); }

	const Cell flower{22, 20};

private:
	Vec2 mBefore{0};
};

namespace {
// The ends of what the view may show: three cells more than the map in the north and south.
constexpr float West = -0.5f, East = 44.5f, North = 47.5f;

auto IsNear(Vec2 expected, float tolerance = 1)
{
	return testing::Truly([=](Vec2 value) { return glm::distance(value, expected) <= tolerance; });
}
}

TEST_F(CameraHandlerTest, TheGroundFollowsTheFingerAndFliesOn)
{
	Moved();
	player.Press({600, 300});
	player.MoveTo({700, 380});
	EXPECT_THAT(Moved(), IsNear({100, 80}));
	player.MoveTo({720, 380}, 1);
	player.Release();
	player.Pass(1);
	EXPECT_THAT(Moved(), IsNear({20, 0}));

	player.Press({600, 300});
	player.MoveTo({700, 300});
	Moved();
	Input::Touch(TouchPhase::Moved, {710, 300});
	Input::Touch(TouchPhase::Ended, {720, 300});
	player.Pass(1);
	EXPECT_THAT(Moved(), IsNear({60, 0})) << "the last step, and twice as much by itself";
}

TEST_F(CameraHandlerTest, ASwipeOnABlockMovesTheBlockAndNotTheView)
{
	Moved();
	player.Drag(PlaceOf(flower), PlaceOf({20, 22}));
	EXPECT_THAT(Moved(), IsNear({0, 0}));
	EXPECT_TRUE(board().At({20, 22}));
}

TEST_F(CameraHandlerTest, WhatLiesUnderThePointerStaysThereWhileTheWheelZooms)
{
	const Vec2 pointer = PlaceOf({25, 24});
	const float before = camera().orthographicSize;
	Input::Pointer(pointer);
	Input::Wheel(2);
	player.Pass(0.1f);
	EXPECT_NEAR(camera().orthographicSize, before - 0.8f, 0.01f);
	EXPECT_THAT(PlaceOf({25, 24}), IsNear(pointer));
	Input::Wheel(-100);
	player.Pass(0.1f);
	EXPECT_EQ(camera().orthographicSize, 6.5f);
}

TEST_F(CameraHandlerTest, TwoFingersZoom)
{
	const float before = camera().orthographicSize;
	player.Press({500, 300});
	Input::Touch(TouchPhase::Began, {700, 300}, 1);
	player.Pass(0.1f);
	Input::Touch(TouchPhase::Moved, {800, 300}, 1);
	player.Pass(0.1f);
	EXPECT_NEAR(camera().orthographicSize, before - 1, 0.01f);
	camera().GetObject().Get<CameraHandler>()->SetPinchable(false);
	Input::Touch(TouchPhase::Moved, {900, 300}, 1);
	player.Pass(0.1f);
	EXPECT_NEAR(camera().orthographicSize, before - 1, 0.01f);
}

TEST_F(CameraHandlerTest, TheViewEndsWithTheGround)
{
	for (int i = 0; i < 20; i++)
		player.Drag({600, 500}, {1100, 50});
	player.Pass(1);
	EXPECT_THAT(Vec2(camera().WorldToViewport({West, 0, North})), IsNear({0, 1}, 0.01f));
}

TEST_F(CameraHandlerTest, WithoutMarkersTheCameraStaysInItsBounds)
{
	MakeScene("object Eye\n\tposition = 2 10 2\n\trotation = 90 0 0\n\tCamera\n\t\torthographicSize = 6\n"
			  "\tCameraHandler\n\t\tcam = .\n\t\tBoundsMaxX = 5\n\t\tBoundsMaxZ = 4\n");
	Object &eye = player.Find("Eye");
	CameraHandler &handler = *eye.Get<CameraHandler>();
	std::vector<Vec2> corners;
	for (Vec3 corner : CameraHandler::GetCameraFovPositionByDistance(*eye.Get<Camera>(), 10)) {
		EXPECT_NEAR(corner.y, 0, 0.001f) << "so far below lies the ground";
		corners.emplace_back(eye.Get<Camera>()->WorldToViewport(corner));
	}
	EXPECT_THAT(corners, testing::ElementsAre(IsNear({0, 1}, 0.01f), IsNear({1, 1}, 0.01f), IsNear({0, 0}, 0.01f),
							 IsNear({1, 0}, 0.01f)));
	handler.PanCamera({-5000, -5000});
	EXPECT_EQ(eye.Position(), Vec3(5, 10, 4));
	handler.ZoomCamera(3, 1, Window::DesignSize / 2.f);
	handler.PanCamera({-9999, -9999});
	EXPECT_NEAR(eye.Position().z, 4 + 6 / 3.f, 0.01f) << "a third of what is no longer seen";
}

TEST_F(CameraHandlerTest, AGuideDoesNotLookBeyondTheGround)
{
	auto &view = *camera().GetObject().Get<CameraHandler>();
	const Vec3 start = view.GetObject().LocalPosition();
	view.GlideOnMap({-100, -100, 0}, 5, 0.1f);
	EXPECT_EQ(view.GetObject().LocalPosition(), start) << "it takes its time";
	player.Pass(0.3f);
	EXPECT_EQ(camera().orthographicSize, 5);
	EXPECT_THAT(Vec2(camera().WorldToViewport({West, 0, North})), IsNear({0, 1}, 0.01f));
}

TEST_F(CameraHandlerTest, AfterAGuideTheViewIsAsFarAsThePlayerHadIt)
{
	auto &view = *camera().GetObject().Get<CameraHandler>();
	const float usual = camera().orthographicSize;
	bool isNextNear = false;
	const auto guide = [&] {
		view.SetTapwellAction(false);
		view.GlideOnMap({0, 0, 0}, 3, 0.1f);
		player.Pass(1);
		EXPECT_EQ(camera().orthographicSize, 3);
		view.SetTapwellAction(true);
		view.Show(Vec2(0.1f, 0));
		player.Pass(1);
		EXPECT_EQ(camera().orthographicSize, 3) << "it still shows something";
		view.ReturnToOwnSize([&] { return isNextNear; });
	};
	guide();
	player.Pass(2);
	EXPECT_NEAR(camera().orthographicSize, usual, 0.01f) << "he has not chosen any other";

	Input::Wheel(2);
	player.Pass(0.1f);
	const float chosen = camera().orthographicSize;
	guide();
	guide(); // the second one begins at once
	player.MoveTo({600, 500});
	player.Pass(0.1f);
	EXPECT_EQ(camera().orthographicSize, 3) << "he aims at something";
	view.onLeaves = [] { ADD_FAILURE() << "what he has opened closes"; };
	player.Pass(2);
	EXPECT_NEAR(camera().orthographicSize, chosen, 0.01f);
	view.onLeaves = nullptr;

	isNextNear = true;
	guide();
	player.Pass(2);
	EXPECT_EQ(camera().orthographicSize, 3) << "the next guide would come near again";
	view.Show(BlockAt(flower));
	view.SetTapwellAction(false);
	player.Pass(1);
	EXPECT_NEAR(camera().orthographicSize, chosen, 0.01f) << "one move, also when the next guide has begun";
	EXPECT_THAT(PlaceOf(flower), IsNear(Window::DesignSize / 2.f));
	view.SetTapwellAction(true);

	guide();
	Input::Wheel(-2.5f);
	player.Pass(2);
	EXPECT_NEAR(camera().orthographicSize, 4, 0.01f) << "he has come to like another";
}

TEST_F(CameraHandlerTest, ItGlidesToWhatIsAskedFor)
{
	auto &events = GlobalEventManager::GetInstance();
	Ref<Object> block = BlockAt(flower);
	const Vec2 middle = Window::DesignSize / 2.f;
	events.SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
	player.Pass(0.2f);
	EXPECT_THAT(PlaceOf(flower), testing::Not(IsNear(middle)));
	player.Pass(0.4f);
	EXPECT_THAT(PlaceOf(flower), IsNear(middle));

	Moved();
	events.SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Vec2(0.25f, 0));
	player.Pass(0.6f);
	EXPECT_THAT(Moved(), IsNear({-Window::DesignSize.x / 4, 0}));

	player.MoveTo({600, 500});
	events.SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block); // the view waits until the hand rests
	camera().GetObject().Get<CameraHandler>()->SetTapwellAction(false);
	player.Pass(1);
	EXPECT_THAT(Moved(), IsNear({0, 0}));
	events.SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
	player.Drag({600, 500}, {500, 400});
	player.Pass(0.6f);
	EXPECT_THAT(Moved(), IsNear({0, 0})) << "a guide has locked the view";
}

TEST_F(CameraHandlerTest, AnUprightScreenShowsMoreThanAFewCells)
{
	auto cell = [this] { return glm::distance(PlaceOf({20, 20}), PlaceOf({20, 21})); };
	const float before = cell();
	ThisDevice().SetScreenSize({640, 1136});
	player.Pass(0.1f);
	EXPECT_LT(cell() * 5, 640);
	ThisDevice().SetScreenSize(Window::DesignSize);
	player.Pass(0.1f);
	EXPECT_NEAR(cell(), before, 0.1f);
}

TEST_F(CameraHandlerTest, ALargeScreenShowsMoreCellsAndNoneSmallerThanOnASmallOne)
{
	const auto cell = [this] { return glm::distance(PlaceOf({20, 20}), PlaceOf({20, 21})); };
	const float smallest = Window::DesignSize.y / 13;
	for (const auto &[screen, notches] : {std::pair(Vec2(1920, 1080), 6), {Vec2(1080, 1920), 9}}) {
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
		EXPECT_GT(cell(), smallest * 1.5f) << "nobody has asked for more";
		Input::Wheel(-notches);
		player.Pass(0.1f);
		EXPECT_NEAR(cell(), smallest, 0.1f) << "no long roll of the wheel";
		ThisDevice().SetScreenSize(screen / 1.5f);
		player.Pass(0.1f);
		EXPECT_NEAR(cell(), smallest, 0.1f);
		ThisDevice().SetScreenSize(Window::DesignSize);
		player.Pass(0.1f);
		EXPECT_NEAR(camera().orthographicSize, 6.5f, 0.01f);
		Input::Wheel(2.5f); // back to the first view
		player.Pass(0.1f);
	}
}

TEST_F(CameraHandlerTest, WhoeverTurnsTheWindowAndTurnsItBackSeesWhatHeSaw)
{
	for (int i = 0; i < 20; i++)
		player.Drag({600, 500}, {1100, 50});
	player.Pass(1);
	Moved();
	for (const Vec2 screen : {Vec2(640, 1136), Vec2(1920, 1080), Window::DesignSize}) {
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
	}
	EXPECT_THAT(Moved(), IsNear({0, 0}));
}

TEST_F(CameraHandlerTest, OfASmallMapNoMoreIsSeenThanThereIs)
{
	const Ref<Object> corner = FindObject("Editor/Camera/TopLeft"), opposite = FindObject("Editor/Camera/BottomRight");
	corner->SetLocalPosition({-10, -10, 0});
	opposite->SetLocalPosition({10, 10, 0});
	const auto seen = [this] {
		return glm::abs(
			camera().ViewportToRay({1, 1}).OnGround().value() - camera().ViewportToRay({0, 0}).OnGround().value());
	};
	const float before = camera().orthographicSize;
	for (const Vec2 screen : {Vec2(1600, 720), Vec2(640, 1136), Window::DesignSize}) {
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
		EXPECT_LE(std::max(seen().x, seen().z), 20.01f);
	}
	EXPECT_NEAR(camera().orthographicSize, before, 0.01f);
	Input::Wheel(-100);
	player.Pass(0.1f);
	EXPECT_NEAR(seen().x, 20, 0.01f);
}

TEST_F(CameraHandlerTest, WhatAGuideShowsStaysInViewOnAnotherScreen)
{
	auto &view = *camera().GetObject().Get<CameraHandler>();
	view.GlideOnMap({0, 100, 0}, 4.3f, 0);
	player.Pass(0.1f);
	const auto rim = [this] { return camera().ViewportToRay({1, 0.5f}).OnGround()->x; };
	const float before = rim();
	ThisDevice().SetScreenSize({640, 1136});
	player.Pass(0.1f);
	EXPECT_NEAR(rim(), before, 0.01f);
	ThisDevice().SetScreenSize({3000, 400});
	player.Pass(0.1f);
	EXPECT_LT(camera().orthographicSize, 4.3f) << "there is no more of the map";
	view.Show(BlockAt(flower));
	player.Pass(1);
	ThisDevice().SetScreenSize(Window::DesignSize);
	player.Pass(0.1f);
	EXPECT_NEAR(camera().orthographicSize, 4.3f, 0.01f);
}

TEST_F(CameraHandlerTest, AGlideThatIsUnderWayEndsInTheSizeOfTheNewScreen)
{
	auto &view = *camera().GetObject().Get<CameraHandler>();
	ThisDevice().SetScreenSize({640, 1136});
	player.Pass(0.1f);
	view.MoveCameraToTarget(view.GetObject().LocalPosition(), 5, 0.5f);
	player.Pass(0.1f);
	ThisDevice().SetScreenSize(Window::DesignSize);
	player.Pass(1);
	EXPECT_NEAR(camera().orthographicSize, 5, 0.01f);
}

TEST_F(CameraHandlerTest, WhileTheViewDrawsBackAfterAGuideItEndsOnTheGroundAlsoOnAnotherScreen)
{
	auto &view = *camera().GetObject().Get<CameraHandler>();
	Input::Wheel(-100);
	player.Pass(0.1f);
	const float own = camera().orthographicSize;
	view.GlideOnMap({0, 0, 0}, 3, 0.1f);
	player.Pass(1);
	bool isNextNear = true;
	view.ReturnToOwnSize([&] { return isNextNear; });
	for (const Vec2 screen : {Vec2(1280, 720), Window::DesignSize}) {
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
	}
	isNextNear = false;
	player.Pass(0.3f);
	ASSERT_LT(camera().orthographicSize, own) << "it is on its way";
	view.onLeaves = [] { ADD_FAILURE() << "what he has opened closes"; };
	ThisDevice().SetScreenSize({3000, 400});
	player.Pass(1);
	EXPECT_LE(camera().WorldToViewport({West, 0, 0}).x, 0.01f);
	EXPECT_GE(camera().WorldToViewport({East, 0, 0}).x, 0.99f);
	ThisDevice().SetScreenSize(Window::DesignSize);
	player.Pass(1);
	EXPECT_NEAR(camera().orthographicSize, own, 0.01f);
	view.onLeaves = nullptr;
}
