#include "ui/ElementPicture.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "engine/MeshRenderer.h"
#include "engine/Template.h"
#include "engine/draw/Pixels.h"
#include "engine/motion/ParticleSystem.h"
#include "support/ShippedFiles.h"
#include "tilemap/BlockTemplates.h"

class ElementPictures : public testing::Test {
protected:
	void SetUp() override
	{
		Texture::SetSource(
			[](std::string_view name) { return Texture::FromPixels(std::string(name), Pixels{1, 1, {0}}); });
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
		object Stars
			ParticleSystem
	object Flying
		active = no
		object Body
			MeshRenderer
				material = texture flying
		object Wing
			MeshRenderer
)";
		(*BlockTemplates::m_BlockSet)[601] = ReadTemplates(bird, "bird", nullptr).front()->Get<OrientedBlock>();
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
	EXPECT_EQ(elementPicture::GetElementTexture(601, cell, 10, 0, false).texture.Name(), "sitting");
	EXPECT_EQ(elementPicture::GetElementTexture(601, cell, 10, 2, false).texture.Name(), "sitting")
		<< "numbers come around";
	EXPECT_EQ(elementPicture::GetElementTexture(601, nullptr, 10, 1, false).texture.Name(), "flying")
		<< "it has no place to live";
	EXPECT_FALSE(elementPicture::GetElementTexture(5, cell, 10, 0, false).texture);
	EXPECT_EQ(cell->ChildCount(), 0);
	EXPECT_TRUE(elementPicture::GetElementTexture(601, cell, 10, 0, true).skeldaAnimationObj) << "the stars move";
}

TEST_F(ElementPictures, OneWithPartsLivesInTheWindow)
{
	elementPicture::Shown picture = elementPicture::GetElementTexture(601, cell, 10, 1, false);
	EXPECT_FALSE(picture.texture);
	ASSERT_TRUE(picture.skeldaAnimationObj);
	EXPECT_EQ(picture.skeldaAnimationObj->Parent(), cell);
	EXPECT_EQ(picture.skeldaAnimationObj->LocalPosition(), Vec3(0));
	EXPECT_EQ(picture.skeldaAnimationObj->Find("Wing")->GetLayer(), LayerOf("UI"));
}

TEST_F(ElementPictures, AWholeBlockCanStandOnTheScreens)
{
	Ref<OrientedBlock> block = elementPicture::GetElementOb(601, 1);
	EXPECT_EQ(block->Centre_Alone->currentObject->Name(), "Flying");
	EXPECT_FALSE(block->GetObject().IsTemplate());
	EXPECT_FALSE(elementPicture::GetElementOb(5, 0));

	Ref<Object> look = elementPicture::GetElementOb(601, 1, *cell, {0, 0, 90}, {1, 2, 3}, 4);
	EXPECT_EQ(look->Parent(), cell);
	EXPECT_EQ(look->LocalPosition(), Vec3(1, 2, 3));
	EXPECT_EQ(look->LocalScale(), Vec3(4));
	elementPicture::SetElementColor2(*cell, Color{1, 0, 0});
	EXPECT_EQ(look->GetBelow<MeshRenderer>()->material.GetColor("_TintColor"), (Color{1, 0, 0}));
}

class ShortEffects : public ShippedFiles {};

TEST_F(ShortEffects, ComeByTheirNameAndGoByThemselves)
{
	Write("tank_effect", {{"stars", {AssetKind::Template, "object Stars\n\tParticleSystem\n\t\tduration = 0.5"}}});
	WriteManifest({{"tank_effect", {}}});
	AssetBundleMgr::InitlizeAssetBundle({}, {});
	Object &block = NewObject("block");
	Effects::PlayParticle("Stars", block, {1, 2, 3}, 7);
	Effects::PlayParticle("no such effect", block, {1, 2, 3}, 7);
	ASSERT_EQ(block.ChildCount(), 1);
	EXPECT_EQ(block.Child(0).Position(), Vec3(1, 2, 3));
	EXPECT_EQ(block.Child(0).Get<ParticleSystem>()->sortingOrder, 7);
	EXPECT_TRUE(block.Child(0).Get<ParticleSystem>()->IsPlaying());
	World::Frame(0.4f);
	EXPECT_EQ(block.ChildCount(), 1);
	World::Frame(0.2f);
	EXPECT_EQ(block.ChildCount(), 0);

	block.Add<MeshRenderer>().sortingOrder = 5;
	Effects::PlayParticle("Stars", block, false);
	Effects::PlayParticleNotDestroy("Stars", block, true);
	EXPECT_EQ(block.Child(0).Get<ParticleSystem>()->sortingOrder, 4);
	World::Frame(0.6f);
	ASSERT_EQ(block.ChildCount(), 1);
	EXPECT_EQ(block.Child(0).Get<ParticleSystem>()->sortingOrder, 6);

	Object &cell = NewObject("cell");
	Effects::PlayParticle("Stars", cell, true);
	EXPECT_EQ(cell.Child(0).Get<ParticleSystem>()->sortingOrder, 0) << "with any other, a window would cover it";
	EXPECT_THAT(log, testing::IsEmpty());
}
