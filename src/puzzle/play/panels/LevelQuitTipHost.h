#pragma once

/// Base class for the data that a live event passes to its LevelQuitTip.
class LevelQuitTipData {
 public:
  virtual ~LevelQuitTipData() = default;
};

/// Tells players what they lose in a live event if they quit the level.
class LevelQuitTip : public Component {
 public:
  void SetData(Shared<LevelQuitTipData> data);
  virtual void Init();

  Shared<LevelQuitTipData> TipData;
};

/// Shows the LevelQuitTips of all live events on the panel "PanelLevelQuit". This object is hidden if there are no
/// tips.
class LevelQuitTipHost : public Component {
 public:
  static constexpr const char* UiPrefabPathPrefix = "Prefabs/UI/";

  /// Returns true if the panel can close. Returns false if there are tips to read first. Each call creates the tips
  /// again, so call this only once.
  bool TryClose();
  /// Creates the tips of all live events. Returns false if there are none.
  bool GetReadyForTips();
  void GenTips(const std::string& path, Shared<LevelQuitTipData> data);

  Ref<Transform> TipRoot;

 protected:
  void OnWake() override;
};
