#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

/// What live events have to say when a level starts.
class LevelStartTipManager : public SimpleSingleton<LevelStartTipManager> {
 public:
  void RaiseTip(const std::string& panel, Shared<LevelPanelData> data);
  void ResetTips();
  void OpenTipPanel();
  /// For each tip, when it has closed.
  void OpenNextTipPanel();

 private:
  LevelPanelQueue _levelStartTips{"TipData", false};
};
