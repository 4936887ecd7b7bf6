#pragma once
#include "events/trip/map/HawaiiTripPopPanel.h"

/// What the people in the car call out.
class HawaiiTripPopCloud : public HawaiiTripPopPanel {
 public:
  /// Nothing is said without words.
  void PopCloud(const std::string& text);
  void SetText();
  void SetNewPopData() override;

  std::string nowWord;
  std::string nextWord;
  Ref<RichText> CloudText;

 protected:
  void OnWake() override;
};
