#include "engine/Camera.h"
#include "engine/Template.h"
#include "engine/World.h"
#include "engine/draw/Pixels.h"
#include "engine/motion/AnimationClip.h"
#include "engine/trees/BehaviourAgent.h"

#include <gtest/gtest.h>

#ifdef FENRO_SANITIZE
extern "C" int __sanitizer_install_malloc_and_free_hooks(
	void (*allocated)(const volatile void *, std::size_t), void (*freed)(const volatile void *));

namespace {
int allocations = 0;
}

// A creature that a behaviour tree drives.
class SteadyCreature : public BehaviourAgent {
public:
	bool Look() { return false; }
	void Say(const std::string &) {}

protected:
	void OnCreated() override { SetTree("Test"); }
	void OnFrame() override { Tick(); }

	DESCRIBED(SteadyCreature, BehaviourAgent)
};
DESCRIBE(SteadyCreature, Look, Say)

// Whatever moves by itself does so for hours; none of it may ask for memory in every frame.
TEST(SteadyFrame, AllocatesNothing)
{
	Texture::SetSource([](std::string_view name) {
		return Texture::FromPixels(std::string(name), {2, 2, std::vector<std::uint32_t>(4, ~0u)});
	});
	AnimationClips::SetSource([](std::string_view) {
		return "clip Wave loop\n\tpart rotation 0:0 0.5:40 1:0\n\tpart alpha 0:0 1:1\n\tpart color 0:#ffffff "
			   "1:#000000\n";
	});
	BehaviourTree::SetSource([](std::string_view) {
		return "either\n\tLook\nelse\n\tSay \"a text that is longer than a few letters\"\n\twait 0.1\n";
	});
	for (const Ref<Object> &object : ReadTemplates(R"(
object camera
	Camera
object tweens
	Widget
	PositionTween
		to = 1 0 0
		style = loop
	RotationTween
		to = 0 0 1080
		style = back-and-forth
		curve = 0:0 0.5:1.5 1:1
	AlphaTween
		to = 0
		style = loop
object animator
	Animator
		clips = Test
	object part
		MeshRenderer
			material = texture part
object figure
	position = 0 0 1
	SkeletalAnimation
		clips = Test
		animation = Wave
	object part
		FigurePart
			texture = part
object effect
	position = 0 0 1
	ParticleSystem
		material = texture spark
		isLooping = yes
		rate = 100
object creature
	SteadyCreature
)",
			 "test.txt", nullptr))
		Copy(object);
	World::SetDrawing(&Camera::CollectAll);
	for (int i = 0; i < 100; i++)
		World::Frame(0.03f);
	__sanitizer_install_malloc_and_free_hooks(
		[](const volatile void *, std::size_t) { allocations++; }, [](const volatile void *) {});
	NewObject("one more");
	EXPECT_GT(allocations, 0); // the hook counts
	World::Frame(0.03f);
	allocations = 0;
	for (int i = 0; i < 100; i++)
		World::Frame(0.03f);
	EXPECT_EQ(allocations, 0);
	World::End();
	World::SetDrawing(nullptr);
	Texture::SetSource(nullptr);
	AnimationClips::SetSource(nullptr);
	BehaviourTree::SetSource(nullptr);
}
#endif
