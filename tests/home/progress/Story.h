#pragma once
#include "config/ConfManager.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructDataManager.h"
#include "player/Player.h"

/// Base of tests with a story of three days. The first day costs 20 stars. It has two quests that can be done in any
/// order (walls, floor), a chain (rug, table), and a quest that ends the day. Quests unlock regions of the same names,
/// but the tests only record that.
class StoryTest : public PlayerTest {
 protected:
  using Ids = std::vector<std::string>;
  static constexpr const char* QuestColumns =
      "QuestId,RequireQuestID,StarCount,Progress,ChainId,CompletionDegree,FinishScreenplay";

  void SetUp() override {
    PlayerTest::SetUp();
    Sheet("Quest/DayBaseInfo", "ChapterID,DayIndex", "CH_Guestroom,0\nCH_Guestroom,1\nCH_Courtyard,0");
    std::string listed;
    for (const char* id : {"sweep", "walls", "floor", "sofa", "corner", "rug", "table", "door", "NewDay"})
      listed += Format("CH_Guestroom,0,{0}\n", id);
    Sheet("Quest/DayQuestInfo", "ChapterID,DayIndex,QuestID", listed + "CH_Guestroom,1,lamp\nCH_Courtyard,0,pool");
    Sheet("Quest/QuestBaseInfo", QuestColumns,
          "sweep,,1,-1,,10,Sweeping\nwalls,sweep,2,-1,,5\nfloor,sweep,3,-1,,5\nsofa,\"walls,floor\",2,-1,,5\n"
          "corner,sofa,0,0\nrug,sofa,2,-1,corner,5\ntable,rug,3,-1,corner,5\ndoor,sofa,7,-1,,5\n"
          "NewDay,\"table,door\",0,0\nlamp,,4,100,,20\npool,,0,-1");
    Sheet("Quest/PuzzlePieceInfo", "Chapter,Day,PieceIndex,PieceCollectScore,PieceReward",
          "CH_Guestroom,1,3,60,0\nCH_Guestroom,0,1,20,7\nCH_Guestroom,0,2,40,0");
    Sheet("Quest/QuestOperationInfo", "OperationId,MethodName,PStrings",
          "sweep_OnQuestStart,UnlockRegion,sweep+\nsweep_OnQuestComplete,UnlockRegion,sweep\n"
          "walls_OnQuestStart,UnlockRegion,walls+\nwalls_OnQuestComplete,UnlockRegion,walls\n"
          "floor_OnQuestStart,UnlockRegion,floor+\nfloor_OnQuestComplete,UnlockRegion,floor\n"
          "lamp_OnQuestStart,UnlockRegion,lamp+");
    Sheet("Repair/RepairBaseInfoEx", "RepairId,DecStyle",
          "sofa,1\nsofa,2\nsofa,3\nsofa,Hawaii\nrug,1\nrug,2\nclock,Norm\nclock,Hawaii\nhat,Hawaii");
    Sheet("Repair/RepairGroupInfo", "GroupId,RepairIds,DecStyle", "island,sofa,Hawaii");
    Install();
    RunScript("Done = ''", "operations");
    Override("QuestUtility.UnlockRegion", "function(name) Done = Done .. name .. ' ' end");
    RestartAndLoad();
  }

  void RestartAndLoad() {
    Restart();
    Quests()->InitAll();
    Repairs().Load();
  }
  static Ref<QuestManager> Quests() { return QuestManager::Instance(); }
  static QuestData& Record() { return Quests()->Data(); }
  static FacilityRepairInfoHolder& Repairs() { return ConstructDataManager::Instance()->RepairDataHolder(); }
  static void Finish(const Ids& quests) {
    for (const std::string& id : quests) Quests()->FinishQuest(id);
  }
  /// Returns the quest operations that have run since the last call.
  static std::string TakeOperations() {
    auto done = ScriptGlobal<std::string>("Done");
    RunScript("Done = ''", "operations");
    return done;
  }
};
