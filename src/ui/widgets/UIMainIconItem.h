#pragma once

namespace engine {
class Button;
class RichText;
}  // namespace engine
class SpecialOfferGiftUserData;

/// An icon at the edge of the home that counts down to its end, such as an offer. Its owner asks it once a second.
class UIMainIconItem : public Component {
 public:
  void InitButton(Callback<void()> onClick);
  void SetTipContent(const std::string& text);
  /// In Unix seconds of the game clock.
  void SetTimeEndStamp(int timeStamp);
  /// Shows the time that is left. From the end on, calls onOver each time.
  void UpdateRecTime(Callback<void()> onOver);
  void UpdateRecTime(const SpecialOfferGiftUserData& offer, Callback<void()> onOver);

  Ref<Button> MainIconBtn;
  Ref<RichText> TxtTipContent;

 private:
  void OnClick();

  Callback<void()> _btnOnClickAction;
  int _endTimeStamp = 0;  // 0: none
};
