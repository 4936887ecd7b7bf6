#include "home/progress/Story.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"

class QuestOperationsTest : public StoryTest {
 protected:
  /// Runs quest operations, and returns the calls that they make. `rows`: rows of the sheet, with method, texts, bools,
  /// ints and floats.
  std::string Run(const Ids& rows) {
    Sheet("Quest/QuestOperationInfo", "OperationId,MethodName,PStrings,PBools,PInts,PFloats,NoConflictHandle",
          "x," + Join(rows, "\nx,"));
    Install();
    Restart();
    QuestManager::CallQuestOperations(Ids{"x"});
    return TakeOperations();
  }
  void RecordCalls(std::initializer_list<std::string> operations) {
    for (const std::string& name : operations)
      Override("QuestUtility." + name,
               "function(...) local words = {} for _, word in ipairs({...}) do words[#words + 1] = "
               "type(word) == 'userdata' and #word or tostring(word) end Done = Done .. '" +
                   name + "(' .. table.concat(words, ' ') .. ')' end");
  }
};

TEST_F(QuestOperationsTest, EachFacilityGetsOnlyNetChange) {
  RecordCalls({"SetFacilityVisible", "SetFacilityTrash", "SetFacilityNew", "SetRegionColor", "AddAutoPlot",
               "RemoveAutoPlot", "NightOpenSetting", "NightCloseSetting", "SetFacilitySpineAnimation",
               "AddFacilityInteractScreenplay", "RemoveFacilityInteractScreenplay", "RemovePersonResident",
               "NightLampSwitch", "NightLampClear"});
  EXPECT_EQ(
      Run({"SetFacilityVisible,a,true", "SetFacilityTrash,a", "SetFacilityNew,a",  //
           "SetFacilityTrash,b", "NightLampSwitch,b,true", "SetFacilityVisible,b,false", "SetFacilityVisible,c,false"}),
      "SetFacilityVisible(a true)SetFacilityNew(a)SetFacilityVisible(c false)");
  EXPECT_EQ(Run({"SetRegionColor,r,,,0.25", "UnlockRegion,r", "SetRegionColor,r,,,0.5", "UnlockRegion,r",
                 "UnlockRegion,r,,,,true", "NightOpenSetting,,,2,0.5", "NightCloseSetting", "NightLampClear",
                 "NightCloseSetting"}),
            "r SetRegionColor(r 0.5)r NightCloseSetting()NightLampClear()");
  EXPECT_EQ(
      Run({R"(AddAutoPlot,"r,p",,"5,1,2")", R"(AddAutoPlot,"r,q",,"5,1,2")", "RemoveAutoPlot,p", "RemoveAutoPlot,o",
           R"(AddFacilityInteractScreenplay,"f,s",,1)", R"(AddFacilityInteractScreenplay,"f,t",,2)",
           R"(RemoveFacilityInteractScreenplay,"f,s")", R"(SetFacilitySpineAnimation,"f,wave,red",,1)",
           R"(SetPersonResident,Dog,,,"1,2")", R"(RemovePersonResident,Dog,,,"1.5,2.5")"}),
      "AddAutoPlot(r q 5 1 2)RemoveAutoPlot(o)AddFacilityInteractScreenplay(f t 2)SetFacilitySpineAnimation(f wave 1 "
      "red)"
      "RemovePersonResident(Dog 1.5 2.5)");
}

TEST_F(QuestOperationsTest, InvalidQuestOperationIsSkipped) {
  EXPECT_EQ(
      Run({"Explode,a", "DaySeparator", "SetFacilityVisible,a", "AddAutoPlot,r", "UnlockRegion", "UnlockRegion,r"}),
      "r ");
  EXPECT_TRUE(TakeLogged("Explode is unknown"));
  EXPECT_FALSE(TakeLogged("DaySeparator"));
}
