#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

/// Panels that live events show when a level starts.
class LevelStartTipManager : public SimpleSingleton<LevelStartTipManager> {
 public:
  /// Only requests the panel. OpenTipPanel() shows the requested panels.
  void RaiseTip(const std::string& panel, Shared<LevelPanelData> data);
  void ResetTips();
  void OpenTipPanel();
  /// Each tip panel calls this when it has closed.
  void OpenNextTipPanel();

 private:
  LevelPanelQueue _levelStartTips{"TipData", false};
};
