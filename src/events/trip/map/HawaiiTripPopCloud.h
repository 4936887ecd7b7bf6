#pragma once
#include "events/trip/map/HawaiiTripPopPanel.h"

/// Speech bubble of the people in the car.
class HawaiiTripPopCloud : public HawaiiTripPopPanel {
 public:
  /// Does nothing if the text is empty.
  void PopCloud(const std::string& text);
  /// Shows the text that PopCloud() has stored.
  void SetText();
  void SetNewPopData() override;

  std::string nowWord;
  std::string nextWord;
  Ref<RichText> CloudText;

 protected:
  void OnWake() override;
};
