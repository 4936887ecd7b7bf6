#include "config/sheets/Samples.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "config/sheets/story/ChapterBaseInfoSheet.h"
#include "config/sheets/story/ComicContentInfoSheet.h"
#include "config/sheets/story/DayBaseInfoSheet.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "config/sheets/story/RemoveConflictingOperations.h"

namespace {

using Texts = std::vector<std::string>;
using StorySheets = SampleSheets;

TEST_F(StorySheets, ChaptersDaysAndQuestsAreListedInOrder) {
  auto chapters = LoadSheetWith<ChapterBaseInfoSheet>("ChapterID,IsFirstChapter,NextChapter", "Hall,true,Yard\nYard,,");
  auto days =
      LoadSheetWith<DayBaseInfoSheet>("ChapterID,DayIndex,Title", "Hall,,Dust\nHall,1,Light\nHall,2,Rest\nYard,0,Pool");
  auto quests = LoadSheetWith<DayQuestInfoSheet>("ChapterID,DayIndex,QuestID",
                                                 "Hall,0,sweep\nHall,1,lamp\nHall,0,floor\nYard,0,tiles\nHall,1,sofa");

  std::string story;
  for (auto chapter = chapters->First([](const auto& row) { return row.IsFirstChapter; }); chapter;
       chapter = chapters->GetChapterBaseInfoData(chapter->NextChapter)) {
    story += Format("{0}. {1}\n", chapters->GetChapterPageNumberFast(chapter->ChapterID), chapter->ChapterID);
    for (int index = 0; auto day = days->GetDayBaseInfoData(chapter->ChapterID, index); ++index) {
      auto list = quests->GetDayQuestInfoDataList(chapter->ChapterID, index);
      story += Format("{0}: {1}\n", day->Title, list ? JoinColumn(*list, &DayQuestInfoData::QuestID) : "none");
    }
  }
  EXPECT_EQ(story, "1. Hall\nDust: sweep floor\nLight: lamp sofa\nRest: none\n2. Yard\nPool: tiles\n");
  EXPECT_EQ(quests->GetDayQuestInfoByQuestId("sofa")->DayIndex, 1);
}

TEST_F(StorySheets, AChapterListedTwiceHasTwoPageNumbers) {
  auto chapters = LoadSheetWith<ChapterBaseInfoSheet>("ChapterID", "Hall\nYard\nHall");
  EXPECT_EQ(chapters->GetChapterPageNumber("Hall"), 1);
  EXPECT_EQ(chapters->GetChapterPageNumberFast("Hall"), 3);
  EXPECT_EQ(chapters->GetChapterPageNumber("hall") + chapters->GetChapterPageNumberFast("hall"), 0);
}

TEST_F(StorySheets, ComicNameFindsMatchingContents) {
  auto contents = LoadSheetWith<ComicContentInfoSheet>(
      "Content,Person,Active,Emotion",
      "a,Ansel,,Happy\na,Ansel,on,happy\nb,Ansel,Fade,happy\nc,Ansel,,\nd,,,happy\ne,Wanda,,happy");
  EXPECT_EQ(contents->GetContentBelongings("day1_ANSEL_happy"), (Texts{"a", "d"}));
  EXPECT_FALSE(contents->GetComicContentInfoDataList("c")->front()->Emotion);
}

TEST_F(StorySheets, FacilityChildrenAreFoundByParentField) {
  auto facilities = LoadSheetWith<FacilityBaseInfoSheet>("FacilityId,ParentFacility,ChildFacilities",
                                                         "left,sofa,\nsofa,,stale\nright,sofa,\nlamp,,shade");
  EXPECT_EQ(facilities->GetFacilityBaseInfoData("sofa")->ChildFacilities, (Texts{"left", "right"}));
  EXPECT_EQ(facilities->GetFacilityBaseInfoData("lamp")->ChildFacilities, Texts{"shade"});
}

TEST_F(StorySheets, RepairListsStylesAndClampsInvalidStyles) {
  auto repairs = LoadSheetWith<RepairBaseInfoExSheet>(
      "RepairId,DecStyle,DecCost,DecId,FromActId",
      "sofa,1,0,stale,\nsofa,2,50,,\nwall,1,0,,\nsofa,Hawaii,90,,Act_Trip\nwall,Norm,0,,\nrug,3,0,,");
  std::string styles;
  const auto sofa = repairs->GetRepairData("sofa");
  for (const auto& style : sofa->DecDataList) styles += Format("{0}={1} ", style.DecId, style.DecCost);
  EXPECT_EQ(styles, "sofa_1=0 sofa_2=50 sofa_Hawaii=90 ");
  EXPECT_EQ(repairs->GetDataListByActId("Act_Trip")->front(), repairs->GetDataByDecId("sofa_Hawaii"));
  EXPECT_FALSE(repairs->GetRepairData("bed"));

  const std::array<const char*, 3> cases[] = {
      {"sofa", "2", "2"}, {"sofa", "3", "1"}, {"wall", "3", "Norm"}, {"rug", "1", "<null>"}, {"bed", "1", "<null>"}};
  for (const auto& [repair, style, clamped] : cases)
    EXPECT_EQ(repairs->DecStyleClamp(repair, style, "<null>"), clamped) << repair << style;

  auto groups = LoadSheetWith<RepairGroupInfoSheet>("GroupId,DecStyle", "a,Snow\nb,\nc,Hawaii\nd,Snow");
  EXPECT_EQ(groups->GetSpecialDecStyles(), (Texts{"Snow", "Hawaii"}));
}

TEST(QuestOperations, ConflictingQuestOperationsReplaceOrCancelEachOther) {
  struct Step {
    char name;
    std::string ConflictKey = {};
    Texts ReplaceCK = {}, BothRemoveCK = {}, DiscardNewCK = {};
    bool NoConflictHandle = false;
  };
  const Step a{'a', "k"}, again{'A', "k"}, replace{'r', "k", {"k"}}, both{'b', "x", {}, {"k"}},
      discard{'d', "x", {}, {}, {"k"}}, aloof{'n', "k", {"k"}, {}, {}, true}, keyless{'-'}, blank{'e', "x", {""}};
  const std::pair<std::vector<const Step*>, const char*> cases[] = {{{&a, &replace}, "r"},
                                                                    {{&a, &both}, ""},
                                                                    {{&both, &a}, "ba"},
                                                                    {{&a, &discard}, "a"},
                                                                    {{&a, &aloof, &replace}, "nr"},
                                                                    {{&a, &again, &both}, "a"},
                                                                    {{&a, &both, &discard}, "d"},
                                                                    {{&keyless, &keyless, &blank}, "--e"}};
  for (const auto& [steps, expected] : cases) {
    std::string kept;
    for (const Step* step : RemoveConflictingOperations(steps)) kept += step->name;
    EXPECT_EQ(kept, expected);
  }
}

}  // namespace
