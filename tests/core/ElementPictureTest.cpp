#include "board/TileMap.h"
#include "core/GameTool.h"
#include "engine/MeshRenderer.h"
#include "engine/Template.h"
#include "engine/World.h"
#include "engine/draw/Pixels.h"

#include <gtest/gtest.h>

class ElementPictures : public testing::Test {
protected:
	void SetUp() override
	{
		Texture::SetSource([](std::string_view name) {
			return Texture::FromPixels(std::string(name), Pixels{1, 1, {0}});
		});
		constexpr const char *bird = R"(
object Bird
	OrientedBlock
		Centre_Alone = /
	BlockSet
		blockSet = [Sitting, Flying]
	object Sitting
		active = no
		object Body
			MeshRenderer
				material = texture sitting
	object Flying
		active = no
		object Body
			MeshRenderer
				material = texture flying
		object Wing
			MeshRenderer
)";
		(*TileMap::m_BlockSet)[601] = ReadTemplates(bird, "bird", nullptr).front()->Get<OrientedBlock>();
	}
	void TearDown() override
	{
		World::End();
		Texture::SetSource(nullptr);
	}

	Ref<Object> cell = NewObject("cell");
};

TEST_F(ElementPictures, ASinglePictureIsATexture)
{
	EXPECT_EQ(GameTool::GetElementTexture(601, cell, 10, 0).texture.Name(), "sitting");
	EXPECT_EQ(GameTool::GetElementTexture(601, cell, 10, 2).texture.Name(), "sitting") << "numbers come around";
	EXPECT_EQ(GameTool::GetElementTexture(601, nullptr, 10, 1).texture.Name(), "flying") << "it has no place to live";
	EXPECT_FALSE(GameTool::GetElementTexture(5, cell, 10, 0).texture);
	EXPECT_EQ(cell->ChildCount(), 0);
}

TEST_F(ElementPictures, OneWithPartsLivesInTheWindow)
{
	GameTool::ElementPicture picture = GameTool::GetElementTexture(601, cell, 10, 1);
	EXPECT_FALSE(picture.texture);
	ASSERT_TRUE(picture.skeldaAnimationObj);
	EXPECT_EQ(picture.skeldaAnimationObj->Parent(), cell);
	EXPECT_EQ(picture.skeldaAnimationObj->LocalPosition(), Vec3(10, 15, 0));
	EXPECT_EQ(picture.skeldaAnimationObj->Find("Wing")->GetLayer(), LayerOf("UI"));
}

TEST_F(ElementPictures, AWholeBlockCanStandOnTheScreens)
{
	Ref<OrientedBlock> block = GameTool::GetElementOb(601, 1);
	EXPECT_EQ(block->Centre_Alone->currentObject->Name(), "Flying");
	EXPECT_FALSE(block->GetObject().IsTemplate());
	EXPECT_FALSE(GameTool::GetElementOb(5, 0));
}
