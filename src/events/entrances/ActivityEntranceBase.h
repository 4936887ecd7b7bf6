#pragma once

namespace engine {
class Button;
class RichText;
}  // namespace engine

/// An icon that leads to a live event.
class ActivityEntranceBase : public Component {
 public:
  /// Shows it. The interval is in seconds; without one it never wakes by itself.
  virtual void OnInit(const std::string& entranceId, std::optional<float> confNextWakeTimeInterval,
                      Callback<bool()> condition);
  virtual void OnShow();
  virtual void OnClose();
  /// The event may have changed.
  virtual void OnWakeUp() {}
  /// Once a second.
  virtual void OnProcessTime() {}
  virtual void OnIconClick() {}

  void CloseSelf();
  PROPERTY bool CanUiClick() const;
  /// True when the icon has lost its reason. Wakes it when its time has come.
  bool CheckWake(float tickTime);

  Ref<Button> IconButton;
  Ref<RichText> CountDownText;
  std::string EntranceId;
  Callback<bool()> Condition;
  std::optional<float> NextWakeTimeInterval;
  float NextWakeTime = 0;
};

/// One whose event has left callbacks with the container.
class ActivityEntranceCallbackEntity : public ActivityEntranceBase {
 public:
  /// Comes after OnInit.
  virtual void OnCallbackInit(Callback<void()> onClickAction, Callback<void(Ref<RichText>)> onProcessTimeAction);
  void OnProcessTime() override;
  void OnIconClick() override;

 private:
  Callback<void(Ref<RichText>)> _onProcessTimeAction;
  Callback<void()> _onClickAction;
};
