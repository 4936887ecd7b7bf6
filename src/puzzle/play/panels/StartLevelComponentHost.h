#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "events/StartLevelComponent.h"
#include "framework/clock/SecondHand.h"

/// What the pendants of a won level bring together.
struct LevelSuccContinueAnimMsg {
  std::vector<BonusItemInfoData> RewardList;  // one entry an item
  float DelayTime = 0;                        // until the last has settled
};

/// Places the widgets of live events on the panels before and after a level. The panel's script drives it.
class StartLevelComponentHost : public Component {
 public:
  static constexpr const char* UI_PREFAB_PATH_PREFIX = "Prefabs/UI/";

  /// Behind the curtain before a level: after its win the same pendants hang there, and those frames should read no
  /// file.
  static void LoadAhead();
  /// Asks the live events for them.
  void InitComponents(const ScriptTable& hostLuaPanel, const std::string& fromScene, const std::string& fromActivity);
  void OnComponentHostEnterStart();
  void OnComponentHostExitStart();
  void CloseComponents();
  /// The pendants settle one after another, and close. None when they bring nothing.
  Shared<LevelSuccContinueAnimMsg> OnLevelSuccContinue(Ref<Transform> giftNode);
  /// Whether any of them has something to show after a win.
  bool HasNews() const;
  /// Until they have settled and begin to close.
  float SettleSeconds() const;

  Ref<Transform> NormalRoot;
  Ref<Transform> PendantRoot;
  // Seconds from one pendant to the next.
  float ComponentAnimDelay = 0.1f;
  float ComponentAnimHideDelay = 0.1f;
  float ComponentSettleDelay = 0.2f;
  float ComponentSettleCloseDelay = 0;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;

 protected:
  void OnFrame() override;

 private:
  using Widgets = std::vector<Ref<StartLevelComponentBase>>;

  Ref<StartLevelComponentBase> GenComponent(const std::string& path, Shared<StartLevelComponentData> data);
  void Hang(StartLevelComponentBase& pendant);
  Widgets Pendants(bool lastFirst) const;
  void PlayOnAll(const std::string& animation, const Widgets& pendants, float gap);
  void InTurn(const Widgets& widgets, float gap, Callback<void(StartLevelComponentBase&)> step);

  ScriptTable _hostLuaPanel;
  Widgets _components;  // as they were made
  SecondHand _secondHand;
};
