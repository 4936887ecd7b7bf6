#include <gtest/gtest.h>

namespace {

struct Reward {
  int Id = 0;
  std::vector<float> Shares;
  Callback<int(int)> OnTake;
};

TEST(TypeInfo, ValuesAreReadAndWrittenThroughTypeInfo) {
  Table<std::string, std::vector<int>> table{{"a", {1, 2}}};
  const TypeInfo& type = TypeOf<decltype(table)>();
  ASSERT_EQ(type.kind, Kind::Table);
  std::string key = "b";
  void* made = type.table->make(&table, &key);
  const TypeInfo& list = type.table->value();
  EXPECT_EQ(list.name, "List<int>");
  list.list->resize(made, 3);
  list.list->element().setNumber(list.list->at(made, 2), 7);
  EXPECT_EQ(table["b"], (std::vector<int>{0, 0, 7}));

  Callback<int(int)> twice = [](int n) { return n * 2; };
  const FunctionInfo& function = *TypeOf<decltype(twice)>().function;
  int argument = 4, result = 0;
  void* arguments[] = {&argument};
  function.call(&twice, arguments, &result);
  EXPECT_EQ(result, 8);

  std::shared_ptr<Reward> shared = std::make_shared<Reward>(), other;
  const HolderInfo& holder = *TypeOf<decltype(shared)>().holder;
  holder.set(&other, holder.get(&shared), holder.share(&shared));
  EXPECT_EQ(other, shared);
  EXPECT_EQ(shared.use_count(), 2);
}

}  // namespace
