#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/DrawContext.h"
#include "engine/LineRenderer.h"
#include "engine/MeshRenderer.h"
#include "engine/Template.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "engine/draw/Pixels.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

#define EXPECT_CLOSE(one, other) EXPECT_LT(glm::distance(one, other), 1e-3f) << #one

// Checks the area of the lowest thing that a camera shows.
#define EXPECT_AREA(camera, expected)                                                                                  \
	{                                                                                                                  \
		const Rect area = (camera).Shown().Entries().at(0).area, wanted = expected;                                    \
		EXPECT_CLOSE(Vec2(area.left, area.bottom), Vec2(wanted.left, wanted.bottom));                                  \
		EXPECT_CLOSE(Vec2(area.right, area.top), Vec2(wanted.right, wanted.top));                                      \
	}

// A panel of a window, as far as drawing goes.
class TestPanel : public Component {
public:
	int widgetDepth = 0;

protected:
	void OnDrawBelow(DrawContext &context) override
	{
		context.order = {.sorting = 100, .panelDepth = 1, .widgetDepth = widgetDepth};
		context.clip = {0, 0, 200, 640};
		context.alpha *= 0.5f;
	}
	void OnDraw(const DrawContext &context) override
	{
		context.list.Add(context.order, context.Standing(GetObject()), {0, 0, 10, 10}, Texture::Find("window"), {});
	}

	DESCRIBED(TestPanel, Component)
};
DESCRIBE(TestPanel, widgetDepth)

struct Cameras : testing::Test {
	void SetUp() override
	{
		Texture::SetSource([](std::string_view name) {
			return Texture::FromPixels(std::string(name), {2, 2, std::vector<std::uint32_t>(4, ~0u)});
		});
	}
	void TearDown() override
	{
		World::End();
		Texture::SetSource(nullptr);
		ThisDevice().SetScreenSize({1136, 640});
	}

	static Ref<Object> Make(const char *text) { return Copy(ReadTemplates(text, "test", nullptr).front()); }
	// Returns a camera straight above the board, with x to the right and z up on the screen.
	static Camera &BoardCamera()
	{
		Object &object =
			*Make("object Camera\n\tposition = 3 20 4\n\trotation = 90 0 0\n\tCamera\n\t\torthographicSize = 5\n");
		return *object.Get<Camera>();
	}
	static std::string Seen(const Camera &camera)
	{
		Camera::CollectAll();
		std::string names;
		for (const DrawList::Shown &shown : camera.Shown().Entries())
			names += (shown.text.empty() ? shown.name : "\"" + shown.text + "\"") + " ";
		return names;
	}
};

TEST_F(Cameras, WorldAndScreen)
{
	const Camera &camera = BoardCamera();
	EXPECT_CLOSE(camera.WorldToScreen({3, 0, 4}), Vec3(568, 320, 20));
	EXPECT_CLOSE(camera.WorldToScreen({4, 3.5f, 9}), Vec3(568 + 64, 640, 16.5f));
	EXPECT_CLOSE(camera.ScreenToWorld({568 + 64, 640, 16.5f}), Vec3(4, 3.5f, 9));
	EXPECT_CLOSE(camera.WorldToViewport({3, 10, -1}), Vec3(0.5f, 0, 10));
	EXPECT_CLOSE(camera.ViewportToWorld({0.5f, 0, 10}), Vec3(3, 10, -1));
	ASSERT_TRUE(camera.ViewportToRay({0.5f, 1}).OnGround());
	EXPECT_CLOSE(*camera.ViewportToRay({0.5f, 1}).OnGround(), Vec3(3, 0, 9));

	int notices = 0;
	auto count = Handler<>([&] { notices++; });
	ThisDevice().screenSizeChanged.Add(count);
	ThisDevice().SetScreenSize({568, 320});
	ThisDevice().SetScreenSize({568, 320});
	ThisDevice().screenSizeChanged.Remove(count);
	EXPECT_EQ(notices, 1);
	EXPECT_CLOSE(camera.WorldToScreen({3, 0, 4}), Vec3(284, 160, 20));
}

TEST_F(Cameras, RaysThatMissTheGround)
{
	EXPECT_FALSE((Ray{{0, 5, 0}, {1, 0, 0}}.OnGround()));
	EXPECT_FALSE((Ray{{0, 5, 0}, {0, 1, 0}}.OnGround()));
	EXPECT_TRUE((Ray{{0, -5, 0}, {0, 1, 0}}.OnGround()));
}

TEST_F(Cameras, EachShowsItsLayersInOrder)
{
	Camera &board = BoardCamera();
	board.layers.mask = MaskOf({"Default"});
	Make("object Board\n"
		 "	object High\n		position = 3 1 4\n		MeshRenderer\n			material = texture high\n"
		 "	object Low\n		position = 3 0 4\n		MeshRenderer\n			material = texture low\n"
		 "	object Same\n		position = 3 0 4\n		rotation = 90 0 0\n		WorldText\n			text = \"same\"\n"
		 "	object First\n		position = 3 5 4\n		MeshRenderer\n			material = texture first\n			"
		 "sortingOrder = -1\n"
		 "	object Hidden\n		position = 3 0 4\n		active = no\n		MeshRenderer\n			material = "
		 "texture hidden\n"
		 "	object Disabled\n		position = 3 0 4\n		MeshRenderer\n			enabled = no\n			"
		 "material = texture disabled\n"
		 "	object Far\n		position = 30 0 4\n		MeshRenderer\n			material = texture far\n"
		 "	object Other\n		layer = UI\n		position = 3 0 4\n		MeshRenderer\n			material = texture "
		 "other\n");
	EXPECT_EQ(Seen(board), "first low \"same\" high ");
	board.layers.mask = MaskOf({"UI"});
	EXPECT_EQ(Seen(board), "other ");
}

// Pictures of elements are turned by 180 degrees, so their top points down on the screen.
TEST_F(Cameras, PicturesLieOnTheGround)
{
	Camera &board = BoardCamera();
	Ref<Object> object = Make("object Picture\n	position = 3 0 4\n	scale = 2 1 1\n	MeshRenderer\n		material = "
							  "texture picture\n		pivot = 0 0\n");
	Camera::CollectAll();
	EXPECT_AREA(board, (Rect{568, 320, 568 + 128, 320 + 64}));
	EXPECT_CLOSE(object->Get<Renderer>()->WorldSize(), Vec2(2, 1));
	object->SetLocalAngles({0, 180, 0});
	Camera::CollectAll();
	EXPECT_AREA(board, (Rect{568 - 128, 320 - 64, 568, 320}));
}

TEST_F(Cameras, RenderersInAWindowTakeItsPlace)
{
	Camera &camera =
		*Make("object Camera\n	position = 0 0 -10\n	Camera\n		orthographicSize = 320\n")->Get<Camera>();
	Make("object Windows\n"
		 "	object Upper\n		position = -400 0 0\n		TestPanel\n			widgetDepth = 5\n"
		 "		object Effect\n			position = 0 0 3\n			scale = 10 10 1\n			MeshRenderer\n		"
		 "		isStanding = yes\n				material = texture upper\n"
		 "	object Lower\n		position = -368 0 0\n		TestPanel\n			widgetDepth = 2\n"
		 "		object Effect\n			position = 0 0 -3\n			scale = 10 10 1\n			MeshRenderer\n		"
		 "		isStanding = yes\n				material = texture lower\n"
		 "		object Raised\n			position = 0 0 3\n			scale = 10 10 1\n			MeshRenderer\n		"
		 "		isStanding = yes\n				material = texture raised\n				sortingOrder = 103\n");
	EXPECT_EQ(Seen(camera), "window lower window upper raised ");
	EXPECT_NEAR(camera.Shown().Entries().at(1).area.right, 200, 0.01); // clipped by its panel
}

TEST_F(Cameras, AThingCanTakeThePlaceOfAWidgetElsewhere)
{
	const Camera &camera =
		*Make("object Camera\n	position = 0 0 -10\n	Camera\n		orthographicSize = 320\n")->Get<Camera>();
	Make("object Windows\n"
		 "	position = -400 0 0\n"
		 "	object Bound\n		scale = 10 10 1\n		BindRenderQueueToWidget\n			bindTarget = Panel/Widget\n"
		 "		MeshRenderer\n			isStanding = yes\n			material = texture bound\n"
		 "	object Panel\n		TestPanel\n			widgetDepth = 5\n		object Widget\n			Widget\n		"
		 "		depth = 5\n");
	EXPECT_EQ(Seen(camera), "window bound ");
}

TEST_F(Cameras, StreaksFollowAndLightsAndFadesShow)
{
	const Camera &camera = BoardCamera();
	Ref<Object> comet = Make(
		"object Comet\n	position = 0 0 4\n	TrailRenderer\n		seconds = 0.15\n		material = texture tail\n");
	for (int i = 0; i < 5; i++) {
		World::Frame(0.1f);
		comet->SetLocalPosition(comet->LocalPosition() + Vec3(1, 0, 0));
	}
	EXPECT_EQ(Seen(camera), "tail ") << "from where it was one frame ago";
	comet->SetLocalPosition({0, 0, 0});
	comet->Get<TrailRenderer>()->Clear();
	World::Frame(0.1f);
	EXPECT_EQ(Seen(camera), "");

	Make("object Fade\n	FullScreenImage\n		color = #00000080\n");
	Make("object Lamp\n	position = 3 0 4\n	Light\n		range = 2\n");
	EXPECT_EQ(Seen(camera), "light white ");
	EXPECT_AREA(camera, (Rect{568 - 128, 320 - 128, 568 + 128, 320 + 128}));
}

TEST_F(Cameras, MaterialsKeepTheirValues)
{
	Ref<Object> object = Make("object Cloud\n	MeshRenderer\n		material = texture cloud, shader Custom/Gray, "
							  "_TintColor #ffffff80, _Alpha 0.5\n");
	Material &material = object->Get<MeshRenderer>()->material;
	EXPECT_EQ(material.Shader(), "Custom/Gray");
	EXPECT_EQ(material.GetBrush().look, Look::Grey);
	EXPECT_NEAR(material.GetBrush().color.a, 0.25f, 0.01f);
	EXPECT_NEAR(material.GetColor("_TintColor").a, 0.5f, 0.01f);
	material.SetVector("_ShadowPlane", {0, 1, 0, 0.15f});
	EXPECT_EQ(material.GetVector("_ShadowPlane"), (Rect{0, 1, 0, 0.15f}));

	Material copy = Copy(object)->Get<MeshRenderer>()->material;
	copy.SetColor("_TintColor", {});
	EXPECT_NEAR(material.GetColor("_TintColor").a, 0.5f, 0.01f);

	EXPECT_THROW(Make("object Cloud\n	MeshRenderer\n		material = shader None\n"), TemplateError);
}

}
