#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

class ActivityUniqueEvent;

/// The panels after a win: those of live events, "SuccessPanel", more of live events, and then the way out. Each hands
/// on when it has closed.
class SuccessPanelManager : public SimpleSingleton<SuccessPanelManager> {
 public:
  void Init() override;

  void RaisePreSuccess(const std::string& panel, Shared<LevelPanelData> data);
  void RaiseAfterSuccess(const std::string& panel, Shared<LevelPanelData> data);
  void ClearAllPreSuccData();

  void OpenSuccessPanel();
  void OpenNextSuccessPanel();
  void OpenNormalSuccPanel();
  void OpenAfterSuccessPanel();
  void OpenNextAfterSuccessPanel();
  /// Back to where the level was started.
  void EndAction();

 private:
  void OnActUniEvent(const ActivityUniqueEvent& e);

  LevelPanelQueue _preSuccess{"SuccData", true};
  LevelPanelQueue _endSuccess{"SuccData", true};
};
