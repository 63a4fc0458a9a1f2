#include "core/QVMonoSignleton.h"
#include "engine/World.h"

#include <gtest/gtest.h>

namespace {
// Asks for itself while it is being made.
class Lamp : public QVMonoSignleton<Lamp> {
public:
	Ref<Lamp> found;

protected:
	void OnCreated() override { found = GetInstance(); }

	DESCRIBED(Lamp, Component)
};
DESCRIBE(Lamp)
}

class Singleton : public testing::Test {
protected:
	void TearDown() override { World::End(); }
};

TEST_F(Singleton, AppearsWhenAskedForAndComesBackAfterItsEnd)
{
	EXPECT_FALSE(Lamp::GetInstanceWithoutCreate());
	EXPECT_FALSE(FindObject("Lamp"));
	Ref<Lamp> lamp = Lamp::GetInstance();
	EXPECT_EQ(lamp->found, lamp);
	EXPECT_EQ(Ref<Lamp>(Lamp::GetInstance()), lamp);
	EXPECT_TRUE(lamp->GetObject().IsPersistent());
	EXPECT_FALSE(lamp->GetObject().Parent());

	DestroyNow(lamp->GetObject());
	EXPECT_FALSE(Lamp::HasInstance());
	NewObject("MonoSingletonRoot");
	lamp = Lamp::GetInstance();
	EXPECT_EQ(lamp->GetObject().Parent()->Name(), "MonoSingletonRoot");
	Lamp::DestroyInstance();
	EXPECT_FALSE(lamp);
	EXPECT_FALSE(FindObject("Lamp"));

	DestroyNow(Ref<Component>(Lamp::GetInstance()));
	Lamp::DestroyInstance();
	EXPECT_FALSE(FindObject("Lamp")) << "what was made for it";
}

TEST_F(Singleton, OneThatASceneHasPlacedIsTaken)
{
	Object &placed = NewObject("placed");
	Ref<Lamp> lamp = placed.Add<Lamp>();
	EXPECT_EQ(Ref<Lamp>(Lamp::GetInstance()), lamp);
	DestroyNow(placed);
	EXPECT_FALSE(Lamp::GetInstanceWithoutCreate());
	EXPECT_TRUE(Lamp::GetInstance().GetObject().IsPersistent());
}
