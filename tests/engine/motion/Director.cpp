/*
 * Tests the order in which a Director tells the clips of a timeline that they start, play, pause
 * and stop. A TellerClip makes a Teller, which writes these notices into the shared string heard;
 * Play() sets up clip "a" and, right behind it, clip "b". The function passed to Play() runs
 * inside a's pause notice, so it changes the director from within the director's own step.
 */
#include "engine/motion/Director.h"

#include "engine/Engine.h"

namespace {

std::string heard;

struct Teller : ClipBehaviour {
  void OnGraphStart(Ref<Director> playing) override { director = playing, Tell("start"); }
  void OnBehaviourPlay() override { entered = true, Tell("play"); }
  void OnBehaviourPause() override {
    // A pause also arrives before the first play, as Play() expects, and entered keeps atItsEnd
    // from running then. Later it runs on any pause, not just at the end.
    Tell("pause");
    if (entered && atItsEnd) atItsEnd(*director);
  }
  void OnGraphStop() override { Tell("stop"); }
  void Tell(const char* notice) const { heard += name + "." + notice + " "; }

  std::string name;
  std::function<void(Director&)> atItsEnd;
  Ref<Director> director;
  bool entered = false;
};

struct TellerClip : TimelineClip {
  Shared<ClipBehaviour> CreatePlayable(Ref<Director>) const override {
    auto teller = std::make_shared<Teller>();
    teller->name = name, teller->atItsEnd = atItsEnd;
    return teller;
  }
  std::string name;
  std::function<void(Director&)> atItsEnd;
};

class DirectorTest : public EngineTest {
 protected:
  /// Plays clip "a" in the first second and clip "b" in the next one.
  void Play(std::function<void(Director&)> atTheEndOfA) {
    auto a = std::make_shared<TellerClip>(), b = std::make_shared<TellerClip>();
    a->name = "a", a->Length = 1, a->atItsEnd = atTheEndOfA;
    b->name = "b", b->Start = 1, b->Length = 1;
    auto timeline = std::make_shared<Timeline>();
    // Notices follow the order of the tracks and not of time, so b's start and stop come first.
    timeline->Tracks = {{"late", {b}}, {"early", {a}}};
    director = SceneObject::Make("Stage")->Add<Director>();
    director->Source = Asset<Timeline>(timeline);
    director->Stopped.Add([] { heard += "end"; });
    heard.clear();
    director->Play();
    EXPECT_EQ(std::exchange(heard, ""), "b.start a.start b.pause a.pause ");
  }
  Ref<Director> director;
};

TEST_F(DirectorTest, AClipThatPausesAtItsEndHoldsBackTheNext) {
  Play([](Director& playing) { playing.Pause(); });
  // 3 seconds pass, well beyond b's start at 1; the pause from a's last notice must keep "b" from
  // playing.
  Frames(30, 0.1);
  EXPECT_EQ(std::exchange(heard, ""), "a.play a.pause ");
  director->Resume();
  Frames(2, 0.1);
  director->Pause();
  director->Resume();
  Frames(30, 0.1);
  director->Stop();
  EXPECT_EQ(heard, "b.play b.pause b.play b.pause b.stop a.stop end");
}

TEST_F(DirectorTest, AClipMayStopItsDirector) {
  Play([](Director& playing) { playing.Stop(); });
  Frames(30, 0.1);
  EXPECT_EQ(heard, "a.play a.pause b.stop a.stop end");
}

}  // namespace
