#include <gtest/gtest.h>

#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

const OperationInfo& OperationOf(std::string_view name) {
  for (const OperationInfo& operation : TypeOf<IVisitor>().Class().operations)
    if (operation.name == name) return operation;
  throw std::logic_error("no such operation");
}

/// As the type scanner writes them.
class StandIn : public IVisitor {
 public:
  explicit StandIn(std::shared_ptr<InterfaceTarget> target) : _target(std::move(target)) {}
  int OnVisit(const std::string& who, int hour) override {
    int result{};
    void* arguments[] = {const_cast<std::string*>(&who), &hour};
    _target->Call(OperationOf("OnVisit"), arguments, &result);
    return result;
  }
  void OnLeave() override { _target->Call(OperationOf("OnLeave"), nullptr, nullptr); }

 private:
  std::shared_ptr<InterfaceTarget> _target;
};

class ScriptStandIns : public testing::Test {
 protected:
  void SetUp() override {
    const_cast<ClassInfo&>(TypeOf<IVisitor>().Class()).standIn = [](std::shared_ptr<InterfaceTarget> target) {
      return std::shared_ptr<void>(std::shared_ptr<IVisitor>(std::make_shared<StandIn>(std::move(target))));
    };
  }
};

TEST_F(ScriptStandIns, AnswerForAnInterface) {
  EXPECT_TRUE(RunScript(R"(
    local Fox = { OnVisit = function(self, who, hour) self.seen = who .. hour return 5 end }
    local fox = setmetatable({}, { __index = Fox })
    return Garden.Shed.Visit(fox) == 5 and fox.seen == 'fox7' and Garden.Shed.Visit({}) == 0)",
                        "visit")
                  .Get<bool>());
}

TEST_F(ScriptStandIns, AreTheSameForTheSameTableWhileCppHoldsThem) {
  EXPECT_TRUE(
      RunScript("local a, b = {}, {} return Garden.Shed.SameVisitor(a, a) and not Garden.Shed.SameVisitor(a, b)",
                "same")
          .Get<bool>());
  ScriptTable table = RunScript("return { OnVisit = function() return 9 end }", "fox").Get<ScriptTable>();
  ScriptTable holder = ScriptTable::New();
  holder.Set("fox", table);
  auto first = holder.Get<std::shared_ptr<IVisitor>>("fox");
  EXPECT_EQ(holder.Get<std::shared_ptr<IVisitor>>("fox"), first);
  holder.Set("fox", nullptr);
  table.Release();
  Scripts::CollectAll();
  EXPECT_EQ(first->OnVisit("", 0), 9);  // it keeps its table
}

}  // namespace
