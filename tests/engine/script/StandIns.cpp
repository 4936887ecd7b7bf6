#include <gtest/gtest.h>

#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

TEST(ScriptStandIns, ScriptTableImplementsCppInterface) {
  EXPECT_TRUE(RunScript(R"(
    local Fox = { OnVisit = function(self, who, hour) self.seen = who .. hour return 5 end }
    local fox = setmetatable({}, { __index = Fox })
    return Garden.Shed.Visit(fox) == 5 and fox.seen == 'fox7' and Garden.Shed.Visit({}) == 0)",
                        "visit")
                  .Get<bool>());
}

TEST(ScriptStandIns, SameScriptTableGivesSameCppObject) {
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
  Scripts::CollectAllGarbage();
  EXPECT_EQ(first->OnVisit("", 0), 9);  // the C++ object keeps the script's table alive
}

TEST(ScriptStandIns, ScriptTableStaysInNonOwningList) {
  RunScript("fox = { OnVisit = function() return 3 end }; Garden.Shed.AddRegular(fox); fox = { fox }", "add");
  Scripts::CollectAllGarbage();
  ASSERT_EQ(Shed::Regulars.size(), 1u);
  EXPECT_EQ(Shed::Regulars[0]->OnVisit("", 0), 3);
  RunScript("Garden.Shed.RemoveRegular(fox[1])", "remove");
  EXPECT_TRUE(Shed::Regulars.empty());
}

}  // namespace
