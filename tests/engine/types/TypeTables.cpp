#include <gtest/gtest.h>

#include "engine/types/Calls.h"
#include "engine/types/Orchard.h"

namespace {

using Orchard::Tree;

TEST(TypeTables, TypesAndFieldsAreFoundByName) {
  const TypeInfo* type = Types::Find("Orchard.Tree");
  ASSERT_EQ(type, &TypeOf<Tree>());
  Tree tree;
  for (auto [field, authored] :
       {std::pair("Name", true), {"Fruit", true}, {"_height", true}, {"_state", false}, {"Count", false}}) {
    ASSERT_TRUE(type->Field(field)) << field;
    EXPECT_EQ(type->Field(field)->authored, authored) << field;
  }
  const FieldInfo& fruit = *type->Field("Fruit");
  EXPECT_EQ(fruit.type().name, "Orchard.Fruit");
  EXPECT_EQ(fruit.type().getInteger(fruit.at(&tree)), 3);
  EXPECT_EQ(fruit.type().enumerators[1].name, "Pear");
  EXPECT_EQ(fruit.type().enumerators[1].value, 4);
  EXPECT_EQ(type->Field("Count")->at(nullptr), &Tree::Count);
  EXPECT_EQ(Types::Find("Orchard.Tree.Branch"), &TypeOf<Tree::Branch>());
  EXPECT_TRUE(Find(type->Class().operations, "Height()").property);
}

TEST(TypeTables, ConstantTextsAreReadAsText) {
  const FieldInfo* motto = TypeOf<Orchard::Tree>().Field("Motto");
  ASSERT_TRUE(motto);
  EXPECT_EQ(motto->type().kind, Kind::Text);
  EXPECT_EQ(*static_cast<const std::string*>(motto->at(nullptr)), "Grow slowly");
  EXPECT_TRUE(motto->constant);
}

TEST(TypeTables, OverloadsAndDefaultArgumentsAreCallable) {
  const ClassInfo& info = TypeOf<Tree>().Class();
  Tree tree;
  EXPECT_EQ(Call<int>(Find(info.operations, "Grow(int,int)").call, &tree, 1, 3), 8);
  EXPECT_EQ(Call<int>(Find(info.operations, "Grow(int)").call, &tree, 1), 10);
  EXPECT_EQ(Call<int>(Find(info.operations, "Grow(std::string)").call, &tree, std::string("tall")), 14);
  EXPECT_EQ(Call<int>(Find(info.operations, "Twice(int)").call, nullptr, 21), 42);
}

TEST(TypeTables, VirtualCallUsesDerivedFunctionExactCallDoesNot) {
  const OperationInfo& sound = Find(TypeOf<Tree>().Class().operations, "Sound()");
  Orchard::OldTree old;
  EXPECT_EQ(Call<std::string>(sound.call, static_cast<Tree*>(&old)), "creak");
  EXPECT_EQ(Call<std::string>(sound.exact, static_cast<Tree*>(&old)), "rustle");
}

TEST(TypeTables, CallsWriteOutputArguments) {
  const OperationInfo& measure = Find(TypeOf<Tree>().Class().operations, "Measure(int,std::string_view)");
  EXPECT_TRUE(measure.parameters[0].out);
  EXPECT_EQ(measure.parameters[1].name, "unit");
  Tree tree;
  int height = 0;
  std::string_view unit;
  void* arguments[] = {&height, &unit};
  measure.call(&tree, arguments, nullptr);
  EXPECT_EQ(height, 5);
  EXPECT_EQ(unit, "m");
}

TEST(TypeTables, ComponentTypesCreateInstancesAndListSteps) {
  const ClassInfo& info = TypeOf<Orchard::OldTree>().Class();
  std::unique_ptr<Component> made(info.makeComponent());
  EXPECT_EQ(info.steps, StepFrame);
  EXPECT_EQ(info.frameOrder, -7);
  EXPECT_EQ(info.fromTracked(made.get()), info.whole(made.get()));
  EXPECT_TRUE(TypeOf<Orchard::OldTree>().Is(TypeOf<Component>()));
  EXPECT_EQ(info.dynamicType(info.whole(made.get())), typeid(Orchard::OldTree));
}

TEST(TypeTables, InterfaceCallsAreForwardedToTarget) {
  struct Table : InterfaceTarget {
    void Call(const OperationInfo& operation, void* const* arguments, void* result) override {
      calls.emplace_back(operation.name);
      if (result) *static_cast<int*>(result) = *static_cast<int*>(arguments[1]) * 2;
    }
    std::vector<std::string> calls;
  };
  auto table = std::make_shared<Table>();
  std::shared_ptr<void> made = TypeOf<Orchard::Visitor>().Class().standIn(table);
  Ref<Orchard::Visitor> visitor = static_cast<Orchard::Visitor*>(made.get());
  EXPECT_EQ(visitor->Pick("pear", 4), 8);
  visitor->Leave();
  EXPECT_EQ(table->calls, (std::vector<std::string>{"Pick", "Leave"}));
  made = nullptr;
  EXPECT_FALSE(visitor);
}

TEST(TypeTables, MembersOfTemplateBaseClassAreReachable) {
  Tree tree;
  const TypeInfo& single = TypeOf<Tree>().Class().bases[1].type();
  EXPECT_EQ(Call<Tree*>(Find(single.Class().operations, "Instance()").call, nullptr), &tree);
}

}  // namespace
