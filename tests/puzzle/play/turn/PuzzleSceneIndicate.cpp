#include "puzzle/Level.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/LevelStore.h"

namespace {

/// A layer that counts the hints that reach its cell.
struct HintEar : IPoppable {
  PopableElementType PopableType() const override { return PopableElementType::JigsawBoard; }
  PopedResult PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) override { return {}; }
  InfluenceParam Influence(const InfluenceParam& influence) override {
    heard += influence.InfluType == InfluenceType::Hint;
    return {};
  }
  int heard = 0;
};

using PuzzleSceneIndicateTest = LevelTest;

TEST_F(PuzzleSceneIndicateTest, HintAppearsAfterPauseAndTouchRestartsPause) {
  StartLevel("pieces\n  b y r\n  r r g");
  HintEar* ear = LevelStore::Make<HintEar>();
  Cell(1, 1).PuzzleStatuses.Add(ear);
  int pause = SwitchConfiguration::Instance()->IndicatedTime * 60;

  for (int touches = 0; touches < 2; ++touches) {
    Scene().ResetIndicates();
    Frames(60 + pause - 5);
    EXPECT_EQ(ear->heard, 0);
  }
  Frames(10);
  EXPECT_EQ(ear->heard, 1);
  Frames(pause + 5);
  EXPECT_EQ(ear->heard, 2);
}

}  // namespace
