#pragma once

/// Base of what a live event hands to its tip.
class LevelQuitTipData {
 public:
  virtual ~LevelQuitTipData() = default;
};

/// Tells what a live event loses when the level is given up.
class LevelQuitTip : public Component {
 public:
  void SetData(Shared<LevelQuitTipData> data);
  virtual void Init();

  Shared<LevelQuitTipData> TipData;
};

/// Holds those tips on the panel that asks whether to quit. It is hidden until there is one.
class LevelQuitTipHost : public Component {
 public:
  static constexpr const char* UiPrefabPathPrefix = "Prefabs/UI/";

  /// False when tips have come to be read first. It makes them anew with each call, so ask once.
  bool TryClose();
  bool GetReadyForTips();
  void GenTips(const std::string& path, Shared<LevelQuitTipData> data);

  Ref<Transform> TipRoot;

 protected:
  void OnWake() override;
};
