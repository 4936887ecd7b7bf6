// The widgets that live events show on the panels before and after a level.
#pragma once
#include "engine/script/ScriptTable.h"

class BonusItemInfoData;
namespace engine {
class Animator;
class Button;
}  // namespace engine

enum class EStartLevelComponentUsage { StartLevel, LevelSucc };

/// Base class of the data that a live event passes to its widget.
class StartLevelComponentData {
 public:
  virtual ~StartLevelComponentData() = default;

  /// The order of the events' widgets ("pendants") in their row: a widget with a higher value comes first.
  int SoringOrder = 0;
  std::vector<Shared<const BonusItemInfoData>> LevelSuccBonus;  // the event's rewards for this win
};

class IComponentWithData {
 public:
  virtual ~IComponentWithData() = default;
  virtual void SetData(Shared<StartLevelComponentData> data) = 0;
  virtual Shared<StartLevelComponentData> GetData() const = 0;
};

/// Marks a pendant: a small widget that is shown in a row with the pendants of other events. After a level, only
/// pendants are shown.
class IStartLevelPendant {
 public:
  virtual ~IStartLevelPendant() = default;
};

class StartLevelComponentBase : public Component {
 public:
  /// Called after StartLevelComponentHost has set the widget's data and fields. An override must call the base class's
  /// Init() first.
  virtual void Init();
  virtual void OnClose() = 0;
  /// Called when the player taps ClickButton, which only works before a level.
  virtual void OnClick() = 0;
  /// Called once a second.
  virtual void UiSlowUpdate() = 0;
  /// Called after a won level, to show what the player has gained. `giftNode`: where gifts fly to.
  virtual void OnSettleAnim(Ref<Transform> giftNode) = 0;
  /// True if the player has gained something by the win that OnSettleAnim() can show.
  virtual bool HasWinResultToShow() const { return true; }
  /// Plays the animation in which the widget appears ("in") or disappears ("out").
  virtual void PlayAnim(const std::string& state);

  Ref<Button> ClickButton;
  Ref<Animator> NodeAnimator;

  // Set by StartLevelComponentHost.
  ScriptTable HostLuaTable;
  int SoringIndex = 0;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;
};

/// A widget with data of type T. If the data has another type, ComponentData is null.
template <class T>
class StartLevelComponent : public StartLevelComponentBase, public IComponentWithData {
 public:
  void SetData(Shared<StartLevelComponentData> data) override { ComponentData = std::dynamic_pointer_cast<T>(data); }
  Shared<StartLevelComponentData> GetData() const override { return ComponentData; }

  Shared<T> ComponentData;
};
