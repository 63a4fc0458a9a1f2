#include "engine/Bundle.h"
#include "engine/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/GpuCanvas.h"
#include "engine/draw/QuadPainter.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/TextureImage.h"
#include "engine/draw/Window.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <limits>
#include <random>
#include <sstream>

namespace {

constexpr std::uint32_t Red = 0xFFFF0000, Green = 0xFF00FF00, Blue = 0xFF0000FF, White = 0xFFFFFFFF;

Texture Plain(const char *name, std::uint32_t pixel, int width = 4, int height = 4)
{
	return Texture::FromPixels(name, {width, height, std::vector<std::uint32_t>(std::size_t(width) * height, pixel)});
}

// A small view, painted in memory; pixels are read from the bottom left.
struct Drawing : testing::Test {
	static constexpr int Width = 71, Height = 40;
	std::unique_ptr<Window> window = Window::Open({.width = Width, .height = Height, .isHeadless = true});
	DrawList list;

	void SetUp() override { list.Clear(window->Size()); }
	void Paint()
	{
		list.Paint(window->Begin());
		window->Show();
	}
	std::uint32_t At(int x, int y) { return window->Picture().At(x, Height - 1 - y); }
	std::string Order()
	{
		std::string names;
		for (const DrawList::Shown &shown : list.Entries())
			names += shown.name + " ";
		return names;
	}
};

TEST(GpuCanvas, TellsWhenTheCardRefusesAPicture)
{
	const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> view(
		SDL_CreateRGBSurfaceWithFormat(0, 8, 8, 32, SDL_PIXELFORMAT_ARGB8888), SDL_FreeSurface);
	GpuCanvas canvas(std::shared_ptr<SDL_Renderer>(SDL_CreateSoftwareRenderer(view.get()), SDL_DestroyRenderer));
	canvas.Begin(8, 8, {});
	for (const int size : {8, 0}) { // SDL refuses an empty picture as a card refuses one that is too large
		TextureImage image("square", size, size, nullptr);
		const Quad quad{&image, {{0, 0}, {8, 0}, {8, 8}, {0, 8}}, {0, 0, 1, 1}, {1, 1, 1, 1}};
		canvas.Paint(&quad, 1, {0, 0, 8, 8});
		canvas.Finish();
		EXPECT_EQ(canvas.HoldsAll(), size == 8);
	}
}

TEST(WindowView, FillsTheWindowWhateverItsShape)
{
	const auto high = Window::Open({.width = 568, .height = 1000, .isHeadless = true});
	EXPECT_EQ(high->Size(), Vec2(568, 1000));
	EXPECT_EQ(high->ToView({0, 0}), Vec2(0, 1000));
	EXPECT_EQ(high->ToView({568, 1000}), Vec2(568, 0));
	EXPECT_EQ(high->FromView({568, 0}), Vec2(568, 1000));
}

TEST_F(Drawing, OneOrderForEverything)
{
	const Texture first = Plain("first", Red), second = Plain("second", Red), third = Plain("third", Red),
				  fourth = Plain("fourth", Red), fifth = Plain("fifth", Red), sixth = Plain("sixth", Red),
				  seventh = Plain("seventh", Red);
	const Rect area{0, 0, 4, 4};
	list.Add({.sorting = 1, .panelDepth = -5}, {}, area, seventh, {});
	list.Add({.panelDepth = 2, .panel = 2, .widgetDepth = -9}, {}, area, sixth, {});
	list.Add({.panelDepth = 2, .panel = 1, .widgetDepth = 3}, {}, area, fourth, {});
	list.Add({.panelDepth = 2, .panel = 1, .widgetDepth = 3}, {}, area, fifth, {});
	list.Add({.widgetDepth = -1, .distance = -3}, {}, area, third, {});
	list.Add({.widgetDepth = -1, .distance = 2}, {}, area, second, {});
	list.Add({.sorting = -1, .widgetDepth = 100}, {}, area, first, {});
	EXPECT_EQ(Order(), "first second third fourth fifth sixth seventh ");
}

TEST_F(Drawing, WhatCannotBeSeenIsLeftOut)
{
	const Texture texture = Plain("seen", Red);
	list.Add({}, {{-10, 0}}, {0, 0, 4, 4}, texture, {});
	list.Add({}, {{10, 0}}, {0, 0, 4, 4}, texture, {.clip = {20, 0, 30, 30}});
	list.Add({}, {{10, 0}}, {0, 0, 4, 4}, texture, {.color = {1, 1, 1, 0}});
	list.Add({}, {{10, 0}}, {0, 0, 4, 4}, Texture(), {});
	list.Add({}, {{10, 0}, {std::numeric_limits<float>::quiet_NaN(), 0}}, {0, 0, 4, 4}, texture, {});
	EXPECT_EQ(Order(), "");
	list.Add({}, {{-2, 0}}, {0, 0, 4, 4}, texture, {.clip = {0, 1, 30, 30}});
	ASSERT_EQ(list.Entries().size(), 1u);
	EXPECT_EQ(list.Entries()[0].area, (Rect{0, 1, 2, 4}));
}

TEST_F(Drawing, LooksAndBlending)
{
	const Texture red = Plain("red", Red), half = Plain("half", 0x80800000), white = Plain("white", White);
	const Rect area{0, 0, 4, 4};
	auto add = [&](int x, const Texture &texture, const Brush &brush) { list.Add({}, {{x, 0}}, area, texture, brush); };
	add(0, white, {.color = {1, 0.5f, 0, 1}});
	add(5, red, {.look = Look::Grey});
	add(10, red, {.look = Look::Fill, .fill = {0, 0, 1, 1}, .fillPhase = 1});
	add(15, Plain("blue", Blue), {});
	add(15, red, {.look = Look::Additive});
	add(20, white, {});
	add(20, half, {});
	add(25, white, {.color = {1, 1, 1, 0.5f}});
	Paint();
	EXPECT_EQ(At(2, 2), 0xFFFF8000);
	EXPECT_EQ(At(7, 2), 0xFF4D4D4D);
	EXPECT_EQ(At(12, 2), Blue);
	EXPECT_EQ(At(17, 2), 0xFFFF00FF);
	EXPECT_EQ(At(22, 2), 0xFFFF7F7F);
	EXPECT_EQ(At(27, 2), 0xFF808080);
	EXPECT_EQ(At(30, 2), 0xFF000000);
}

// A picture that a camera paints (Camera::target) changes only after the lists of all cameras have been collected.
TEST_F(Drawing, APictureMayChangeBeforeItsOtherLookIsPainted)
{
	const Texture picture = Plain("changing", Red, Width, Height);
	for (const std::uint32_t now : {Green, Blue}) {
		list.Clear(window->Size());
		list.Add({}, {}, {0, 0, Width, Height}, picture, {.look = Look::Grey});
		std::ranges::fill(picture.Image()->Change(0, Height).data, now);
		Paint();
	}
	EXPECT_EQ(At(2, 2), 0xFF959595) << "green, as it was when the list was made";
}

TEST_F(Drawing, PicturesAreTurnedMirroredAndClipped)
{
	// Red at the left, green at the right, blue above both.
	const Texture picture = Texture::FromPixels("picture", {2, 2, {Blue, Blue, Red, Green}});
	const Rect area{-4, -4, 4, 4};
	list.Add({}, {{4, 4}}, area, picture, {});
	list.Add({}, {{14, 4}, {-1, 0}, {0, 1}}, area, picture, {});
	list.Add({}, {{24, 4}, {0, 1}, {-1, 0}}, area, picture, {}); // a quarter turn to the left
	list.Add({}, {{34, 4}}, area, picture, {.clip = {30, 0, 34, 8}});
	list.Add({}, {{44, 4}}, area, picture, {}, {0.5f, 0, 2.5f, 1}); // the picture twice, from its middle on
	Paint();
	EXPECT_EQ(At(0, 0), Red);
	EXPECT_EQ(At(7, 0), Green);
	EXPECT_EQ(At(7, 7), Blue);
	EXPECT_EQ(At(10, 0), Green);
	EXPECT_EQ(At(17, 0), Red);
	EXPECT_EQ(At(27, 0), Red);
	EXPECT_EQ(At(27, 7), Green);
	EXPECT_EQ(At(20, 4), Blue);
	EXPECT_EQ(At(33, 7), Blue);
	EXPECT_EQ(At(34, 7), 0xFF000000);
	EXPECT_EQ(At(40, 0), Green);
	EXPECT_EQ(At(42, 0), Red);
	EXPECT_EQ(At(45, 0), Green);
	EXPECT_EQ(At(47, 0), Red);
}

// Neighbours that share an edge leave no gap and cover nothing twice, upright or turned, wherever the edge falls.
TEST_F(Drawing, NeighboursMeetWithoutSeam)
{
	const Texture glass = Plain("glass", 0x80808080);
	for (const Placement &at :
		{Placement{{0.3f, 0.3f}, {5.3f, 0}, {0, 5.3f}}, Placement{{20, -3}, {5, 1.3f}, {-1.3f, 5}}}) {
		list.Clear(window->Size());
		for (int y = 0; y < 6; y++)
			for (int x = 0; x < 6; x++)
				list.Add({}, at, {float(x), float(y), x + 1.f, y + 1.f}, glass, {});
		Paint();
		for (int y = 5; y < 25; y++)
			for (int x = 20; x < 25; x++)
				ASSERT_EQ(At(x, y), 0xFF808080) << x << " " << y;
	}
}

TEST_F(Drawing, BordersOfASpriteKeepTheirSize)
{
	Pixels frame{6, 6, std::vector<std::uint32_t>(36, Red)};
	for (int y = 2; y < 4; y++)
		for (int x = 2; x < 4; x++)
			frame.data[y * 6 + x] = Green;
	const SpriteAtlas places{"sheet", 1, {{"frame", 0, 0, 6, 6, 2, 2, 2, 2}}};
	const Atlas atlas(places, Texture::FromPixels("sheet", std::move(frame)));
	ASSERT_TRUE(atlas.Find("frame"));
	EXPECT_FALSE(atlas.Find("other"));
	list.Add({}, {}, {0, 0, 30, 20}, *atlas.Find("frame"), {});
	EXPECT_EQ(Order(), "frame ");
	Paint();
	EXPECT_EQ(At(1, 10), Red);
	EXPECT_EQ(At(2, 10), Green);
	EXPECT_EQ(At(27, 17), Green);
	EXPECT_EQ(At(28, 18), Red);
}

TEST_F(Drawing, APictureSurvivesItsFile)
{
	list.Add({}, {}, {0, 0, 4, 4}, Plain("red", 0x80800000), {});
	Paint();
	const std::string path = testing::TempDir() + "/picture.png";
	ASSERT_TRUE(window->SavePicture(path));
	std::stringstream bytes;
	bytes << std::ifstream(path, std::ios::binary).rdbuf();
	std::remove(path.c_str());

	const Texture texture = Texture::FromFile("picture", bytes.str());
	EXPECT_EQ(texture.Width(), Width);
	EXPECT_EQ(texture.Height(), Height);
	const Pixels picture = window->Picture();
	list.Clear(window->Size());
	list.Add({}, {}, {0, 0, Width, Height}, texture, {});
	Paint();
	EXPECT_EQ(window->Picture().data, picture.data);
}

// A simple canvas to compare with. It paints each quad, one after the other.
struct PlainCanvas : Canvas {
	void Begin(int width, int height, Color) override
	{
		pixels = {width, height, std::vector<std::uint32_t>(std::size_t(width) * height, 0xff000000)};
	}
	void Paint(const Quad *quads, int count, const Rect &clip) override
	{
		const PixelArea area = Common(PixelsIn(clip, pixels.height), {0, 0, pixels.width, pixels.height});
		for (int i = 0; i < count; i++)
			PaintQuad(Rounded(quads[i]), pixels, area);
	}
	Pixels Read() override { return pixels; }

	Pixels pixels;
};

// The canvas repaints only where something has changed, but the picture must be the same as if all was painted. Things
// move, turn, fade, come, go and pass each other at random, in a view that now and then moves or changes its size.
TEST(SoftwareCanvas, PiecesMakeTheSamePictureAsTheWhole)
{
	std::vector<std::uint32_t> noise(24 * 24);
	for (std::size_t i = 0; i < noise.size(); i++)
		noise[i] = 0xff000000 | std::uint32_t(i * 2654435761u) >> 8;
	const Texture ground = Texture::FromPixels("ground", {24, 24, noise}), shade = Plain("shade", 0x80404040);
	for (std::size_t i = 0; i < noise.size(); i++)
		if (i / 24 < 5 || i / 24 > 17 || i % 24 < 11 || i % 24 > 13)
			noise[i] = 0;
	const Texture stalk = Texture::FromPixels("stalk", {24, 24, noise}); // a picture with wide transparent margins
	TextLayout text;
	text.Set("Garden", {.size = 30});
	struct Thing {
		Vec2 place;
		float turn, size, alpha;
		int depth;
	};
	static std::mt19937 dice(7); // gives other numbers when the test is repeated
	auto upTo = [](float most) { return std::uniform_real_distribution<float>(0, most)(dice); };
	auto newThing = [&] { return Thing{{upTo(300), upTo(200)}, 0, 2 + upTo(50), 1, int(upTo(9))}; };
	std::vector<Thing> things(12);
	std::ranges::generate(things, newThing);
	Vec2 size{300, 200}, view{0, 0};
	SoftwareCanvas kept;
	kept.largeArea = 100 * 100;
	Pixels seen;
	for (int frame = 0; frame < 400; frame++) {
		Thing &thing = things[std::size_t(upTo(things.size() - 0.01f))];
		const int change = int(upTo(10));
		if (change < 3)
			thing.place += Vec2(upTo(3), upTo(3)) - 1.5f;
		else if (change == 3)
			thing.turn += upTo(1);
		else if (change == 4)
			thing.alpha = upTo(1);
		else if (change == 5)
			thing.depth = int(upTo(9));
		else if (change == 6)
			things.push_back(newThing());
		else if (change == 7 && things.size() > 5)
			things.erase(things.begin() + (&thing - things.data()));
		if (frame % 50 > 45)
			view += Vec2(upTo(9), upTo(5));
		else if (frame % 50 > 35)
			view += glm::round(Vec2(upTo(20), upTo(20)) - 10.f); // the canvas moves what it has painted
		if (frame % 120 == 119)
			size = {200 + int(upTo(200)), 100 + int(upTo(150))};

		DrawList list;
		list.Clear(size);
		list.Add({.sorting = -1}, {-view}, {0, 0, 600, 400}, ground, {});
		for (const Thing &each : things) {
			const Vec2 right{std::cos(each.turn), std::sin(each.turn)}, up{-right.y, right.x};
			list.Add({.sorting = each.depth}, {each.place - view, right * each.size, up * each.size}, {-1, -1, 1, 1},
				each.depth % 3 == 0   ? ground
				: each.depth % 3 == 1 ? shade
									  : stalk,
				{.color = {1, 1, 1, each.alpha}, .clip = {0, 0, 250, each.depth < 5 ? 90.f : 400.f}});
		}
		const Vec2 bend[] = {Vec2(90, 30) - view, Vec2(130, 30) - view, Vec2(160, 80) - view, Vec2(90, 80) - view};
		list.Add({.sorting = 4}, bend, ground, {}, {0, 0, 1, 1});
		list.Add({.sorting = 5}, {{150, 80}}, text, {}, {Outline::Round});
		auto paint = [&](Canvas &canvas) {
			canvas.Begin(int(size.x), int(size.y), {0, 0, 0, 1});
			list.Paint(canvas);
			return canvas.Read();
		};
		PlainCanvas plain;
		ASSERT_TRUE(paint(kept).data == paint(plain).data) << frame;

		// Copied to the window, the changed areas must make the same picture there.
		if (seen.width != int(size.x) || seen.height != int(size.y))
			seen = {int(size.x), int(size.y), std::vector<std::uint32_t>(kept.Target().data.size())};
		for (const PixelArea &area : kept.TakeChanged())
			for (int y = area.top; y < area.bottom; y++)
				for (int x = area.left; x < area.right; x++)
					seen.data[y * seen.width + x] = kept.Target().At(x, y);
		ASSERT_TRUE(seen.data == kept.Target().data) << frame;
		paint(kept);
		ASSERT_TRUE(kept.TakeChanged().empty()) << "nothing has changed in frame " << frame;
	}
}

// Steps that are too small to be seen are painted together. What moves fast is painted in each frame, and what has come
// to rest is at its exact place.
TEST(SoftwareCanvas, SlowThingsArePaintedNowAndThen)
{
	const Texture picture = Plain("picture", Red);
	auto paint = [&](SoftwareCanvas &canvas, float way) {
		DrawList list;
		list.Clear({100, 50});
		list.Add({}, {{way, 10}}, {0, 0, 20, 20}, picture, {.color = {1, 1, 1, 0.5f + way / 100}});
		canvas.Begin(100, 50, {});
		list.Paint(canvas);
		canvas.Finish();
		return !canvas.TakeChanged().empty();
	};
	SoftwareCanvas patient;
	patient.isPatient = true;
	paint(patient, 0);
	int slow = 0, fast = 0;
	float way = 0;
	for (int i = 0; i < 30; i++)
		slow += paint(patient, way += 0.125f);
	for (int i = 0; i < 30; i++)
		fast += paint(patient, way += 1);
	EXPECT_EQ(slow, 7);
	EXPECT_EQ(fast, 30);
	way += 0.125f;
	for (int i = 0; i < 4; i++)
		paint(patient, way);
	SoftwareCanvas fresh;
	paint(fresh, way);
	EXPECT_TRUE(patient.Target().data == fresh.Target().data);
}

// A creature that changes slowly must also be whole where the view has just brought more of it into sight.
TEST(SoftwareCanvas, WhatWaitsIsPaintedWhereItComesIntoSight)
{
	const Texture ground = Plain("ground", Blue), creature = Plain("creature", Red);
	SoftwareCanvas canvas;
	canvas.isPatient = true;
	for (int frame = 0; frame < 9; frame++) {
		const float view = 2.f * frame, breath = 0.125f * frame;
		DrawList list;
		list.Clear({100, 50});
		list.Add({}, {{view - 30, 0}}, {0, 0, 200, 50}, ground, {});
		list.Add({.sorting = 1}, {{view - 20, 10}}, {0, 0, 30, 20 + breath}, creature, {});
		canvas.Begin(100, 50, {});
		list.Paint(canvas);
		canvas.Finish();
		EXPECT_EQ(canvas.Target().At(0, 50 - 20), Red) << frame;
	}
}

// A window hides the creatures behind it; they are there again when it has closed.
TEST(SoftwareCanvas, WhatIsHiddenStirsForNobody)
{
	const Texture creature = Plain("creature", Red), plate = Plain("plate", Blue);
	SoftwareCanvas canvas;
	float way = 0;
	auto stirs = [&](float plateAlpha) {
		DrawList list;
		list.Clear({100, 50});
		list.Add({}, {{way += 3, 10}}, {0, 0, 5, 5}, creature, {});
		list.Add({.sorting = 1}, {}, {0, 0, 80, 50}, plate, {.color = {1, 1, 1, plateAlpha}});
		canvas.Begin(100, 50, {});
		list.Paint(canvas);
		canvas.Finish();
		return !canvas.TakeChanged().empty();
	};
	stirs(1);
	EXPECT_FALSE(stirs(1));
	stirs(0.5f);
	EXPECT_TRUE(stirs(0.5f));
	stirs(0);
	EXPECT_EQ(canvas.Target().At(int(way) + 2, 50 - 12), Red);
}

TEST(SoftwareCanvas, APictureThatTurnsHidesNothingBesideIt)
{
	const Texture creature = Plain("creature", Red), plate = Plain("plate", Blue);
	SoftwareCanvas canvas;
	float way = 10;
	for (const Placement &place : {Placement{}, Placement{{40, -10}, {0.7f, 0.7f}, {-0.7f, 0.7f}}}) {
		DrawList list;
		list.Clear({100, 50});
		list.Add({}, {{way++, 10}}, {0, 0, 5, 5}, creature, {});
		list.Add({.sorting = 1}, place, {0, 0, 80, 50}, plate, {});
		canvas.Begin(100, 50, {});
		list.Paint(canvas);
		canvas.Finish();
	}
	EXPECT_EQ(canvas.Target().At(12, 50 - 12), Red);
}

TEST_F(Drawing, LettersAreShadedFromTopToFoot)
{
	TextLayout text;
	text.Set("HHHH", {.size = 36});
	list.Add({}, {{0, 38}}, text, {}, {.top = {0, 1, 0, 1}, .bottom = {1, 0, 0, 1}});
	Paint();
	int greenRows = 0, lastGreen = 0, firstRed = Height;
	for (int y = 0; y < Height; y++)
		for (int x = 0; x < Width; x++) {
			const int red = At(x, y) >> 16 & 255, green = At(x, y) >> 8 & 255;
			if (green > red + 100)
				lastGreen = y, greenRows++;
			if (red > green + 100)
				firstRed = std::min(firstRed, y);
		}
	EXPECT_GT(greenRows, 10);
	EXPECT_LT(firstRed, lastGreen - 15) << "red lies below";
}

TEST_F(Drawing, LettersWithAColourOfTheirOwnLieInTheDuskToo)
{
	TextLayout text;
	text.Set("[ff0000]HHHH[-]", {.size = 36});
	list.Add({}, {{0, 38}}, text, {}, {.light = {0.5f, 0.5f, 0.5f, 1}});
	Paint();
	std::uint32_t brightest = 0;
	for (int x = 0; x < Width; x++)
		brightest = std::max(brightest, At(x, Height / 2) >> 16 & 255);
	EXPECT_NEAR(brightest, 128, 2);
}

TEST_F(Drawing, WhatNobodySeesIsUnpackedAnewWhenItIsBack)
{
	int unpacked = 0;
	TextureImage image("picture", 4, 4, [&unpacked] {
		unpacked++;
		return Pixels{4, 4, std::vector<std::uint32_t>(16, Green)};
	});
	image.LetGoUnseen();
	const Quad quad{&image, {{0, 0}, {4, 0}, {4, 4}, {0, 4}}, {0, 0, 1, 1}, {}};
	auto paint = [&] {
		SoftwareCanvas canvas;
		canvas.Begin(4, 4, {});
		canvas.Paint(&quad, 1, {0, 0, 9, 9});
		canvas.Finish();
		return canvas.Target().At(0, 0);
	};
	paint();
	TextureImage::ForgetUnseen();
	paint();
	EXPECT_EQ(unpacked, 1) << "it was seen meanwhile";
	TextureImage::ForgetUnseen();
	TextureImage::ForgetUnseen();
	EXPECT_EQ(paint(), Green);
	EXPECT_EQ(unpacked, 2);
}

TEST_F(Drawing, AJpegPictureIsRead)
{
	std::string bytes(4096, 0);
	SDL_Surface *red = SDL_CreateRGBSurfaceWithFormat(0, 20, 12, 32, SDL_PIXELFORMAT_RGBA32);
	SDL_FillRect(red, nullptr, SDL_MapRGBA(red->format, 255, 0, 0, 255));
	SDL_RWops *stream = SDL_RWFromMem(bytes.data(), int(bytes.size()));
	ASSERT_EQ(IMG_SaveJPG_RW(red, stream, 0, 95), 0);
	bytes.resize(SDL_RWtell(stream));
	SDL_RWclose(stream);
	SDL_FreeSurface(red);

	const Texture texture = Texture::FromFile("red", bytes);
	ASSERT_EQ(Vec2(texture.Width(), texture.Height()), Vec2(20, 12));
	list.Add({}, {}, {0, 0, 20, 12}, texture, {});
	Paint();
	EXPECT_GT(At(10, 6) >> 16 & 255, 250);
	EXPECT_LT(At(10, 6) & 0xffff, 0x0606);
}

TEST_F(Drawing, ADamagedPictureIsLoggedAndShowsNothing)
{
	std::string log;
	const LogListener listener([&](LogLevel, std::string_view text) { log += text; });
	EXPECT_FALSE(Texture::FromFile("text", "hello"));
	EXPECT_FALSE(Texture::FromFile("text", "\xff\xd8\xff\xe0\xff\xff a part that is longer than the file"));
	const std::string start("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x10\0\0\0\x10", 24);
	const Texture cut = Texture::FromFile("cut", start);
	EXPECT_EQ(cut.Width(), 16);
	list.Add({}, {}, {0, 0, 16, 16}, cut, {});
	Paint();
	EXPECT_NE(log.find("\"text\""), log.npos);
	EXPECT_NE(log.find("\"cut\""), log.npos);
	EXPECT_EQ(At(4, 4), 0xFF000000);
}

}
