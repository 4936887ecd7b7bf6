#include "puzzle/play/panels/LevelStartTipManager.h"

void LevelStartTipManager::RaiseTip(const std::string& panel, Shared<LevelPanelData> data) {
  _levelStartTips.Request(panel, std::move(data));
}

void LevelStartTipManager::ResetTips() { _levelStartTips.Clear(); }

void LevelStartTipManager::OpenTipPanel() {
  _levelStartTips.Restart();
  OpenNextTipPanel();
}

void LevelStartTipManager::OpenNextTipPanel() { _levelStartTips.OpenNext(); }
