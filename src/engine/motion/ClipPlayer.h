#pragma once
#include "engine/motion/ClipStage.h"

namespace engine {

/// Plays single clips on the objects below its own, without states. Switching the object off and on starts the default
/// clip anew.
class ClipPlayer : public Component {
 public:
  /// The default clip, from its beginning. False when there is none.
  bool Play();
  /// False and a log line when there is none of that name.
  bool Play(std::string_view clip);
  /// The pose stays.
  void Stop();
  /// None after a stop.
  const Asset<Clip>& Current() const { return _stage.Current(); }
  bool Loops() const { return _stage.Loops(); }
  bool Playing() const { return !_stage.Over(); }
  const std::vector<Asset<Clip>>& Clips() const { return _clips; }
  /// The first is the default one.
  void SetClips(std::vector<Asset<Clip>> clips) { _clips = std::move(clips); }

  static void StepAll();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool Start(const Asset<Clip>& clip);
  void Step();

  AUTHORED std::vector<Asset<Clip>> _clips;
  AUTHORED bool _playsByItself = true;
  ClipStage _stage;
  int _activation = -1;
};

}  // namespace engine
