#include "engine/Engine.h"
#include "events/scenes/PlotHandler.h"
#include "events/scenes/SceneProcessCommandSystem.h"

namespace {

class Step : public ProcessCommand {
 public:
  explicit Step(Callback<void()> execute, bool finishes = true) : _execute(std::move(execute)), _finishes(finishes) {}
  void Execute() override {
    _execute();
    SetCommandFinished(_finishes);
  }
  void Undo() override {}

 private:
  Callback<void()> _execute;
  bool _finishes;
};

class SceneCommandsTest : public EngineTest {
 protected:
  Shared<ProcessCommand> Noting(std::string what, bool finishes = true) {
    return std::make_shared<Step>([this, what] { notes += what; }, finishes);
  }
  SceneProcessCommandSystem commands;
  std::string notes;
};

TEST_F(SceneCommandsTest, LongCommandQueueIsSpreadOverFrames) {
  commands.Add(std::vector(150, Noting(".")));
  EXPECT_EQ(notes.size(), 101u);
  commands.OnUpdate();
  EXPECT_EQ(notes.size(), 150u);
}

TEST_F(SceneCommandsTest, ACommandMayAddOthersAndAskForTheNextFrame) {
  commands.Add({std::make_shared<Step>([&] {
                  notes += "first ";
                  commands.Add(Noting("added "));
                }),
                std::make_shared<Step>([&] {
                  notes += "waits ";
                  commands.ExecuteUntilNextFrame();
                }),
                Noting("last ")});
  EXPECT_EQ(notes, "first waits ");
  commands.OnUpdate();
  EXPECT_EQ(notes, "first waits last added ");
}

TEST_F(SceneCommandsTest, DelayedCommandsWaitAndAreDroppedWithScene) {
  commands.Add({std::make_shared<NextFrameCommand>(), Noting("frame "), std::make_shared<TimeDelayCommand>(1.0f),
                Noting("second "), Noting("endless ", false), Noting("never ")});
  EXPECT_EQ(notes, "");
  auto after = [&](int frames, double seconds) {
    for (int frame = 0; frame < frames; ++frame) Frames(1, seconds), commands.OnUpdate();
    return notes;
  };
  EXPECT_EQ(after(1, 0.25), "frame ");
  EXPECT_EQ(after(4, 0.25), "frame ");
  EXPECT_EQ(after(1, 0.25), "frame second endless ");
  commands.OnDisable();
  commands.Add(Noting("next"));
  EXPECT_EQ(notes, "frame second endless next");
}

TEST_F(SceneCommandsTest, FirstMatchingPlotBranchRunsOncePerEntry) {
  int asked = 0;
  auto accepts = [&](PlotCondition raised) {
    ++asked;
    return (raised & PlotCondition::HasSplitPackReady) != PlotCondition::None;
  };
  PlotHandler handler({{accepts, ""}, {accepts, ""}});
  handler.CheckBranch();
  EXPECT_EQ(asked, 0);
  handler.RaiseCondition(PlotCondition::InOpenPeriodWithoutStartPlot);
  handler.CheckBranch();
  EXPECT_EQ(asked, 2);
  handler.RaiseCondition(PlotCondition::HasSplitPackReady);
  for (int raise = 0; raise < 2; ++raise) handler.CheckBranch();
  EXPECT_EQ(asked, 3);
  EXPECT_TRUE(handler.HasCondition(PlotCondition::HasSplitPackReady | PlotCondition::Option3));
  handler.ClearConditions();
  EXPECT_FALSE(handler.HasCondition(PlotCondition::HasSplitPackReady));
}

}  // namespace
