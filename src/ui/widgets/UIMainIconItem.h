#pragma once

namespace engine {
class Button;
class RichText;
}  // namespace engine
class SpecialOfferGiftUserData;

/// An icon at the edge of the home scene that shows a countdown, for example for an offer. Its owner calls
/// UpdateRecTime() once a second.
class UIMainIconItem : public Component {
 public:
  void InitButton(Callback<void()> onClick);
  void SetTipContent(const std::string& text);
  /// `timeStamp` is in Unix seconds of the game clock.
  void SetTimeEndStamp(int timeStamp);
  /// Shows the remaining time. After the end of the countdown, each call of this function calls `onOver` instead.
  void UpdateRecTime(Callback<void()> onOver);
  void UpdateRecTime(const SpecialOfferGiftUserData& offer, Callback<void()> onOver);

  Ref<Button> MainIconBtn;
  Ref<RichText> TxtTipContent;

 private:
  void OnClick();

  Callback<void()> _btnOnClickAction;
  int _endTimeStamp = 0;  // 0: no countdown
};
