#pragma once

class PuzzleSceneInstance;

/// Gusts that show a waiting player which way pieces fall.
class WindAlongDropPathEffect {
 public:
  // TODO: blow along the drop paths of a board with wind sources.
  static void PlayWindEffect(PuzzleSceneInstance&) {}
  static void SetWindEndTime() {}
  static void ClearWindConfig() {}
};
