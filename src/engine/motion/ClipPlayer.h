#pragma once
#include "engine/motion/ClipStage.h"

namespace engine {

/// Plays single clips on the objects below its own, without states. If _playsByItself is true, the first of its clips
/// starts whenever the object is activated.
class ClipPlayer : public Component {
 public:
  /// Plays the default clip from its beginning. Returns false if there is none.
  bool Play();
  /// Returns false and logs a warning if there is no clip with this name.
  bool Play(std::string_view clip);
  /// Stops the current clip. The objects keep their pose.
  void Stop();
  /// Returns null after Stop().
  const Asset<Clip>& Current() const { return _stage.Current(); }
  bool Loops() const { return _stage.Loops(); }
  bool Playing() const { return !_stage.HasEnded(); }
  const std::vector<Asset<Clip>>& Clips() const { return _clips; }
  /// Sets the clips that Play() can find by name. The first clip is the default clip.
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
