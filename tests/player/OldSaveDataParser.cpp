#include "engine/files/Device.h"
#include "home/progress/Story.h"
#include "player/cloud/SaveVersion.h"

/// Tests the repair of saves from other versions of the game. The running game has version 1.2.0.
class SaveRepairTest : public StoryTest {
 protected:
  void SetUp() override {
    DeviceFacts facts = Device::Facts();
    facts.AppVersion = "1.2.0";
    Device::SetFacts(facts);
    StoryTest::SetUp();
  }
  static int SpentStars() { return -Player()->GetUserItemDataRecord(Manager::ItemStar).cumulativeCostQuantity; }
  /// Returns the state of the quests and stars as "FINISHED QUESTS / OPEN QUESTS / SPENT STARS+STARS LEFT", for example
  /// "sweep / floor / 3+0".
  static std::string State() {
    return Format("{0} / {1} / {2}+{3}", Join(Record().QuestFinished, " "), Join(Record().QuestProcessing, " "),
                  SpentStars(), Player()->Star());
  }
  std::string RepairAndDescribe(const Ids& finished, const Ids& open, int spent) {
    Record().Clear();
    Record().QuestFinished = finished;
    Record().QuestProcessing = open;
    Record().SaveAllData();
    Player()->SetStar(0);
    Player()->RecordCostItemData(Manager::ItemStar, SpentStars() - spent);
    Player()->SaveData();
    RestartAndLoad();
    return State();
  }
};

TEST_F(SaveRepairTest, RepairMakesQuestsMatchSpentStars) {
  for (const auto& [finished, open, spent, expected] : std::vector<std::tuple<Ids, Ids, int, std::string>>{
           {{"sofa"}, {}, 2, "sweep walls floor sofa / corner rug door / 8+0"},
           {{"sweep", "lamp", "unheard-of"}, {"pool", "nor-this"}, 1, "sweep / walls floor / 1+0"},
           {{"table"}, {}, 13, "sweep walls floor sofa corner rug table / door / 13+0"},
           {{"rug", "corner"}, {}, 10, "sweep walls floor sofa rug / corner table door / 10+0"},
           {{"sweep"}, {}, 5, "sweep / walls floor / 5+0"},
           {{"sweep"}, {}, 6, "sweep / walls floor / 1+5"},
           {{}, {}, 9, "sweep walls floor sofa / corner rug door / 8+1"},
           {{}, {}, 20, "sweep walls floor sofa corner rug table door / NewDay / 20+0"},
           {{}, {}, 23, "sweep walls floor sofa corner rug table door / NewDay / 20+3"}}) {
    EXPECT_EQ(RepairAndDescribe(finished, open, spent), expected);
    const int photoScore = Quests()->PieceCollectTotalScore;
    RestartAndLoad();
    EXPECT_EQ(State(), expected) << "the second load changed the save again";
    EXPECT_EQ(Quests()->PieceCollectTotalScore, photoScore);
  }
  EXPECT_NEAR(Quests()->DayProgressLogic(), 100, 0.01);
  EXPECT_EQ(Quests()->PieceCollectTotalScore, 40);
  EXPECT_EQ(Quests()->CurrentPieceScore, 20) << "the save lists no piece, so the first one is due";
}

TEST_F(SaveRepairTest, OverpaidStarsAreRefundedAfterLastLevel) {
  EXPECT_EQ(RepairAndDescribe({"sweep"}, {}, 5), "sweep / walls floor / 5+0");
  SetLevelCount(5);
  Info().SetLevel(5);
  Quests()->DoEnterScene();
  EXPECT_EQ(State(), "sweep / walls floor / 5+0") << "a star was paid back although a level is left";
  Info().SetLevel(6);
  Player()->SaveData();
  for (int homecoming = 0; homecoming < 2; ++homecoming) Quests()->DoEnterScene();
  EXPECT_EQ(State(), "sweep / walls floor / 1+4");
  RestartAndLoad();
  EXPECT_EQ(State(), "sweep / walls floor / 1+4");
}

TEST_F(SaveRepairTest, UnreadableQuestSheetLeavesSavedQuestsUnchanged) {
  Sheet("Quest/QuestBaseInfo", QuestColumns, "");
  Install();
  EXPECT_EQ(RepairAndDescribe({"sweep", "walls"}, {"floor"}, 3), "sweep walls / floor / 3+0");
}

/// The save is on a day of the story that an update has removed. The player must continue on the day that fits the
/// stars that they have spent. The quests of the three days cost 20, 4 and 0 stars.
TEST_F(SaveRepairTest, RemovedStoryDayContinuesOnDayMatchingStars) {
  struct Case {
    const char* chapter;
    int day, spent;
    const char *goesOn, *state;
  };
  for (const Case& one : std::vector<Case>{{"CH_Guestroom", 2, 27, "CH_Courtyard 0", " / pool / 24+3"},
                                           {"CH_Guestroom", 2, 22, "CH_Guestroom 1", " / lamp / 22+0"},
                                           {"CH_Courtyard", 5, 25, "CH_Courtyard 0", "pool /  / 24+1"},
                                           {"CH_Attic", 3, 23, "CH_Guestroom 1", " / lamp / 20+3"}}) {
    SCOPED_TRACE(one.goesOn);
    for (const char* version : {"", "1.2.1", "1.1.0"}) {
      Info().Chapter = one.chapter;
      Info().Day = one.day;
      SaveVersion::Store(version);
      const std::string state = RepairAndDescribe({"old"}, {"older"}, one.spent);
      const std::string place = Format("{0} {1}", Info().Chapter, Info().Day);
      if (version == std::string("1.1.0"))
        EXPECT_EQ(place + ": " + state, Format("{0}: {1}", one.goesOn, one.state));
      else
        EXPECT_EQ(place, Format("{0} {1}", one.chapter, one.day)) << "the player was moved before the update";
    }
    EXPECT_EQ(SaveVersion::OfLocalSave(), "1.2.0");
  }
}

TEST_F(SaveRepairTest, MergedStoryDayContinuesInPreviousDayByStars) {
  Sheet("Quest/DayBaseInfo", "ChapterID,DayIndex", "CH_Guestroom,0\nCH_Courtyard,0");
  Install();
  Info().Day = 1;
  SaveVersion::Store("1.1.0");
  EXPECT_EQ(RepairAndDescribe({"lamp"}, {}, 13), "sweep walls floor sofa / corner rug door / 8+5");
}

/// An update has removed quests that the player has paid for. A save from an older version gets the stars back. A save
/// from a newer version (1.3.0) must stay as it is, because the player may continue it on a device with that version.
TEST_F(SaveRepairTest, StarsOfRemovedQuestsAreRefundedToOldSaves) {
  for (const auto& [version, expected] : {std::pair{"1.1.0", "sweep / walls floor / 1+12"},
                                          {"1.3.0", "sweep / walls floor / 13+0"},
                                          {"1.2.0", "sweep walls floor sofa / corner rug door / 8+5"}}) {
    SaveVersion::Store(version);
    EXPECT_EQ(RepairAndDescribe({"sweep"}, {}, 13), expected);
    RestartAndLoad();
    EXPECT_EQ(State(), expected) << "the second load changed the save again";
  }
}

TEST_F(SaveRepairTest, ImplausibleSaveValuesAreReset) {
  Player()->SetGold(500);
  const auto totals = Info().ItemDataRecordList;
  for (auto [gold, kept] : {std::pair{1000000, 1000000}, {1000001, 500}}) {
    Player()->SetGold(gold);
    Info().ItemDataRecordList = totals;
    Info().Chapter.clear();
    Player()->SaveData();
    for (int start = 0; start < 2; ++start) RestartAndLoad();
    EXPECT_EQ(Player()->Gold(), kept);
    EXPECT_EQ(Info().Chapter, "CH_Guestroom");
  }
}

TEST_F(SaveRepairTest, LargePurchasedGoldAmountIsKept) {
  for (int chest = 0; chest < 13; ++chest) Player()->AddGold(80000);
  Player()->CostGold(900);
  RestartAndLoad();
  EXPECT_EQ(Player()->Gold(), 13 * 80000 - 900);
}
