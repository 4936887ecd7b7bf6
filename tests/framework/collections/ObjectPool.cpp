#include "framework/collections/ObjectPool.h"

#include <gtest/gtest.h>

#include "framework/collections/SimplePool.h"

namespace {

using namespace MarlowFramework;

struct Spoon : IObjectPoolCallbackHandler {
  void OnSpawn() override { log += '+'; }
  void OnDespawn() override { log += '-'; }
  std::string log;
};
struct Ladle : Spoon {};

TEST(ObjectPool, PoolReturnsLongestFreeObjectOfExactType) {
  Ref<ObjectPool> pool = ObjectPool::Instance();
  auto a = pool->Alloc<Spoon>(), b = pool->Alloc<Spoon>();
  Spoon *first = a.get(), *second = b.get();
  pool->Recycle(std::move(a)), pool->Recycle(std::move(b)), pool->Recycle(std::move(a));
  pool->Recycle(std::make_unique<Ladle>());
  a = pool->Alloc<Spoon>(), b = pool->Alloc<Spoon>();
  EXPECT_EQ(a.get(), first);
  EXPECT_EQ(b.get(), second);
  EXPECT_EQ(a->log, "+-+");
  EXPECT_EQ(pool->Alloc<Spoon>()->log, "+");
  EXPECT_EQ(pool->Alloc<Ladle>()->log, "-+");
  pool->Clear();
}

struct Pair : ISimplePoolItem {};

TEST(SimplePool, SimplePoolDoublesWhenExhausted) {
  SimplePool<Pair> pool(2);
  std::vector<Pair*> taken;
  for (int item = 0; item < 5; ++item) taken.push_back(pool.Get());
  taken[2]->isUsed = false;
  EXPECT_EQ(pool.Get(), taken[2]);
  std::sort(taken.begin(), taken.end());
  EXPECT_EQ(std::unique(taken.begin(), taken.end()), taken.end());
}

}  // namespace
