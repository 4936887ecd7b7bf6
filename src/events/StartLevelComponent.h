// The widgets that live events show on the panels before and after a level.
#pragma once
#include "engine/script/ScriptTable.h"

class BonusItemInfoData;
namespace engine {
class Animator;
class Button;
}  // namespace engine

enum class EStartLevelComponentUsage { StartLevel, LevelSucc };

/// Base of what a live event hands to its widget.
class StartLevelComponentData {
 public:
  virtual ~StartLevelComponentData() = default;

  int SoringOrder = 0;                                          // larger ones hang further in front
  std::vector<Shared<const BonusItemInfoData>> LevelSuccBonus;  // what the event gives for this win
};

class IComponentWithData {
 public:
  virtual ~IComponentWithData() = default;
  virtual void SetData(Shared<StartLevelComponentData> data) = 0;
  virtual Shared<StartLevelComponentData> GetData() const = 0;
};

/// Marks a widget that hangs in the panel's row. After a level no others are shown.
class IStartLevelPendant {
 public:
  virtual ~IStartLevelPendant() = default;
};

class StartLevelComponentBase : public Component {
 public:
  /// Its data and the host's fields are there. A kind calls this one first.
  virtual void Init();
  virtual void OnClose() = 0;
  /// Only before a level.
  virtual void OnClick() = 0;
  /// Once a second.
  virtual void UiSlowUpdate() = 0;
  virtual void OnSettleAnim(Ref<Transform> giftNode) = 0;
  /// Whether a win has brought something that OnSettleAnim shows.
  virtual bool HasNews() const { return true; }
  /// "in" or "out".
  virtual void PlayAnim(const std::string& state);

  Ref<Button> ClickButton;
  Ref<Animator> NodeAnimator;

  // The host's.
  ScriptTable HostLuaTable;
  int SoringIndex = 0;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;
};

/// A widget with data of its own class; any other reads as none.
template <class T>
class StartLevelComponent : public StartLevelComponentBase, public IComponentWithData {
 public:
  void SetData(Shared<StartLevelComponentData> data) override { ComponentData = std::dynamic_pointer_cast<T>(data); }
  Shared<StartLevelComponentData> GetData() const override { return ComponentData; }

  Shared<T> ComponentData;
};
