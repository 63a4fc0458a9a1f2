#include "core/QVObjectPoolManager.h"
#include "support/ShippedFiles.h"

class ObjectPool : public ShippedFiles {
protected:
	Ref<Object> splash = World::NewTemplate("splash");
};

TEST_F(ObjectPool, HandsOutWhatCameBackLast)
{
	auto &pools = QVObjectPoolManager::GetInstance();
	Ref<QVObjectPoolRes> first = pools.Aquire(splash);
	Ref<QVObjectPoolRes> second = pools.Aquire(splash);
	EXPECT_EQ(first->GetObject().Parent(), Ref<Object>(pools.GetObject()));
	EXPECT_FALSE(second->GetObject().Parent()) << "a new one, since none was free";
	EXPECT_TRUE(first->GetObject().IsActive() && second->GetObject().IsActive());

	second->DelayRelease(1.5f);
	pools.Release(second);
	pools.Release(second);
	first->DelayRelease(1);
	World::Frame(1);
	EXPECT_FALSE(first->GetObject().IsActive());
	DestroyNow(first->GetObject());
	EXPECT_EQ(pools.Aquire(splash), second) << "one that was destroyed while it waited is passed over";
	EXPECT_NE(pools.Aquire(splash), second);
	World::Frame(1);
	EXPECT_TRUE(second->GetObject().IsActive()) << "it was given back by hand, and has a new owner";
}

TEST_F(ObjectPool, ACleanLeavesOnlyWhatIsInUse)
{
	auto &pools = QVObjectPoolManager::GetInstance();
	Ref<QVObjectPoolRes> used = pools.Aquire(splash);
	used->GetObject().SetParent(NewObject("block"));
	pools.CreateObjectPool(splash, 3, true);
	EXPECT_EQ(pools.GetObject().ChildCount(), 3);
	pools.Clean();
	World::Frame(0);
	EXPECT_EQ(pools.GetObject().ChildCount(), 0);
	ASSERT_TRUE(used);
	pools.Release(used);
	World::Frame(0);
	EXPECT_FALSE(used) << "its pool is gone";
	EXPECT_TRUE(pools.Aquire(splash));
	EXPECT_FALSE(pools.Aquire("no such effect"));
	EXPECT_FALSE(pools.Aquire(Ref<Object>()));
}
