#pragma once

/// Plays several animations one after another on the skeleton of its object.
class SpineAnimationQueue : public Component {
 public:
  void DoRestart();
  void OnSpineComplete();

  std::vector<std::string> AnimationQueue;
  bool LastLoop = false;

 private:
  void PlayCurrent();

  size_t _animationIndex = 0;
};
