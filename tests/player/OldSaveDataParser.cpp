#include "home/progress/Story.h"

class SaveRepairTest : public StoryTest {
 protected:
  static int Spent() { return -Player()->GetUserItemDataRecord(Manager::ItemStar).cumulativeCostQuantity; }
  /// "finished / open / stars spent + held"
  static std::string State() {
    return Format("{0} / {1} / {2}+{3}", Join(Record().QuestFinished, " "), Join(Record().QuestProcessing, " "),
                  Spent(), Player()->Star());
  }
  std::string Repaired(const Ids& finished, const Ids& open, int spent) {
    Record().Clear();
    Record().QuestFinished = finished;
    Record().QuestProcessing = open;
    Record().SaveAllData();
    Player()->SetStar(0);
    Player()->RecordCostItemData(Manager::ItemStar, Spent() - spent);
    Player()->SaveData();
    Load();
    return State();
  }
};

TEST_F(SaveRepairTest, QuestsAndStarsAreMadeToAgree) {
  for (const auto& [finished, open, spent, expected] : std::vector<std::tuple<Ids, Ids, int, std::string>>{
           {{"sofa"}, {}, 2, "sweep walls floor sofa / corner rug door / 8+0"},
           {{"sweep", "lamp", "unheard-of"}, {"pool", "nor-this"}, 1, "sweep / walls floor / 1+0"},
           {{"table"}, {}, 13, "sweep walls floor sofa corner rug table / door / 13+0"},
           {{"rug", "corner"}, {}, 10, "sweep walls floor sofa rug / corner table door / 10+0"},
           {{"sweep"}, {}, 5, "sweep / walls floor / 5+0"},
           {{"sweep"}, {}, 6, "sweep / walls floor / 1+5"},
           {{}, {}, 9, "sweep walls floor sofa / corner rug door / 8+1"},
           {{}, {}, 23, "sweep walls floor sofa corner rug table door / NewDay / 20+3"}}) {
    EXPECT_EQ(Repaired(finished, open, spent), expected);
    Load();
    EXPECT_EQ(State(), expected) << "at the second load";
  }
  EXPECT_NEAR(Quests()->DayProgressLogic(), 100, 0.01);
  EXPECT_EQ(Quests()->PieceCollectTotalScore, 40);
  EXPECT_EQ(Record().MemoryPiece, std::vector{1}) << "the second one's prize waits for the last quest";
}

TEST_F(SaveRepairTest, ImplausibleValuesGo) {
  Player()->SetGold(500);
  const auto totals = Info().ItemDataRecordList;
  for (auto [gold, kept] : {std::pair{1000000, 1000000}, {1000001, 500}}) {
    Player()->SetGold(gold);
    Info().ItemDataRecordList = totals;
    Info().Chapter.clear();
    Player()->SaveData();
    for (int start = 0; start < 2; ++start) Load();
    EXPECT_EQ(Player()->Gold(), kept);
    EXPECT_EQ(Info().Chapter, "CH_Guestroom");
  }
}

TEST_F(SaveRepairTest, WhoHasBoughtThirteenChestsKeepsThem) {
  for (int chest = 0; chest < 13; ++chest) Player()->AddGold(80000);
  Player()->CostGold(900);
  Load();
  EXPECT_EQ(Player()->Gold(), 13 * 80000 - 900);
}
