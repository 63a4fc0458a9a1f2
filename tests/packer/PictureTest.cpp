#include "packer/Picture.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Texture.h"
#include "packer/PictureBook.h"

#include <gtest/gtest.h>

#include <fstream>

namespace packer {
namespace {

float Brightness(const Picture &picture, int x, int y)
{
	const Pixel &pixel = picture.At(x, y);
	return pixel.r + pixel.g + pixel.b;
}

// A picture book with a single file.
class Pictures : public testing::Test {
protected:
	void TearDown() override { std::filesystem::remove_all(folder); }

	Picture Draw(const std::string &text, const std::string &name = "it")
	{
		std::filesystem::create_directories(folder);
		std::ofstream(folder / "all.txt") << text;
		const PictureBook book(folder);
		book.Recipe(name);
		return book.Draw(name, 1);
	}

	std::filesystem::path folder = testing::TempDir() + "pictures" + std::to_string(getpid());
};

TEST_F(Pictures, LightComesFromTheUpperLeft)
{
	struct {
		const char *text;
		bool isRaised;
	} cases[] = {
		{"texture it 60 60\n\tbox 0 0 60 60 round 8 fill #808080 rim 8\n", true},
		{"texture it 60 60\n\tbox 0 0 60 60 round 8 fill #808080 sunken 8\n", false},
		{"modelled\ntexture it 60 60\n\toval 30 30 28 fill #808080\n", true},
	};
	for (const auto &test : cases) {
		const Picture picture = Draw(test.text);
		const float above = Brightness(picture, 30, 4), middle = Brightness(picture, 30, 30),
					below = Brightness(picture, 30, 55);
		EXPECT_EQ(above > middle, test.isRaised) << test.text;
		EXPECT_EQ(middle > below, test.isRaised) << test.text;
	}
	const Picture flat = Draw("modelled\ntexture it 60 60 flat\n\toval 30 30 28 fill #808080\n");
	EXPECT_EQ(Brightness(flat, 30, 8), Brightness(flat, 30, 52));
}

TEST_F(Pictures, WhatGrowsLooksTheSameEachTime)
{
	const std::string text = "piece leaf 8 8\n\toval 4 4 4 2 fill #00ff00\n"
							 "texture it 90 90\n\tcrown 45 45 80 60 #204020 #408040 #80c080\n"
							 "\tstrew 5 leaf over 45 45 30 20 size 8 apart 9 turn 90\n\tcloud 45 60 60 tall\n";
	EXPECT_EQ(Draw(text).ToPng(), Draw(text).ToPng());
}

TEST_F(Pictures, OnlyLargeOnesWithoutHolesAreJpegFiles)
{
	EXPECT_TRUE(Draw("texture it 256 256\n\tbox 0 0 256 256 fill #20c040\n").ToFile().starts_with("\xff\xd8"));
	EXPECT_TRUE(Draw("texture it 256 256\n\tbox 0 0 256 250 fill #20c040\n").ToFile().starts_with("RIFF"));
	EXPECT_TRUE(Draw("texture it 64 64\n\tbox 0 0 64 64 fill #20c040\n").ToFile().starts_with("RIFF"));
}

TEST_F(Pictures, TheGameReadsWhatIsPacked)
{
	const std::string file = Draw("texture it 300 20\n\tbox 100 0 300 20 fill #20c040\n").ToFile();
	const Texture texture = Texture::FromFile("it", file);
	EXPECT_EQ(Vec2(texture.Width(), texture.Height()), Vec2(300, 20));
	std::string error;
	const Pixels pixels = Pixels::FromFile(file, error);
	ASSERT_EQ(error, "");
	EXPECT_EQ(pixels.At(50, 10), 0u);
	EXPECT_EQ(pixels.At(200, 10), 0xff20c040);
}

TEST_F(Pictures, CopiesAlongALineKeepTheirDistance)
{
	const Picture row = Draw("piece dot 4 4\n\tbox 0 0 4 4 fill #ffffff\n"
							 "texture it 60 10\n\tstrew 3 dot along 10 5 50 5 size 4\n");
	for (const int x : {10, 30, 50})
		EXPECT_GT(row.At(x, 5).a, 0.9f) << x;
	for (const int x : {4, 20, 40, 56})
		EXPECT_EQ(row.At(x, 5).a, 0) << x;
}

}
}
