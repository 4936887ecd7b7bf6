#pragma once

namespace engine {
class Button;
class RichText;
}  // namespace engine

/// An icon in the home scene that opens a live event.
class ActivityEntranceBase : public Component {
 public:
  /// Shows the icon. `confNextWakeTimeInterval`: seconds between calls of OnWakeUp(); nullopt: it is only called on
  /// request. `condition`: the icon closes when this returns false.
  virtual void OnInit(const std::string& entranceId, std::optional<float> confNextWakeTimeInterval,
                      Callback<bool()> condition);
  virtual void OnShow();
  virtual void OnClose();
  /// Called regularly and on request, so that the icon can show changes of the event.
  virtual void OnWakeUp() {}
  /// Called once a second.
  virtual void OnProcessTime() {}
  virtual void OnIconClick() {}

  void CloseSelf();
  PROPERTY bool CanUiClick() const;
  /// Returns true if the icon must be closed because its condition is no longer met. Otherwise calls OnWakeUp() if it
  /// is due. `tickTime`: seconds since the last call.
  bool CheckWake(float tickTime);

  Ref<Button> IconButton;
  Ref<RichText> CountDownText;
  std::string EntranceId;
  Callback<bool()> Condition;
  std::optional<float> NextWakeTimeInterval;
  float NextWakeTime = 0;
};

/// An icon that uses the callbacks registered in ActivityEntranceManagerContainer.
class ActivityEntranceCallbackEntity : public ActivityEntranceBase {
 public:
  /// Called after OnInit().
  virtual void OnCallbackInit(Callback<void()> onClickAction, Callback<void(Ref<RichText>)> onProcessTimeAction);
  void OnProcessTime() override;
  void OnIconClick() override;

 private:
  Callback<void(Ref<RichText>)> _onProcessTimeAction;
  Callback<void()> _onClickAction;
};
