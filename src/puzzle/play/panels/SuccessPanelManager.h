#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

class ActivityUniqueEvent;

/// Shows the panels after a win: first panels of live events, then "SuccessPanel", then further panels of live events.
/// Each panel opens the next one when it has closed. After the last one the player leaves the level.
class SuccessPanelManager : public SimpleSingleton<SuccessPanelManager> {
 public:
  void Init() override;

  /// Only requests the panel. OpenSuccessPanel() shows the requested panels.
  void RaisePreSuccess(const std::string& panel, Shared<LevelPanelData> data);
  void RaiseAfterSuccess(const std::string& panel, Shared<LevelPanelData> data);
  /// Deletes all requests, including those for panels after "SuccessPanel".
  void ClearAllPreSuccData();

  void OpenSuccessPanel();
  void OpenNextSuccessPanel();
  void OpenNormalSuccPanel();
  void OpenAfterSuccessPanel();
  void OpenNextAfterSuccessPanel();
  /// Returns to the scene from which the level was started.
  void EndAction();

 private:
  /// When a level starts, deletes the panel requests that are left from the level before.
  void OnActUniEvent(const ActivityUniqueEvent& e);

  LevelPanelQueue _preSuccess{"SuccData", true};
  LevelPanelQueue _endSuccess{"SuccData", true};
};
