#pragma once

/// On the node "ReplaceFacility" of a construct effect: what its animation does to the facility that hangs there.
class FacilityAnimationData : public Component {
 public:
  static constexpr const char* Node = "ReplaceFacility";

  float ColorAdd = 0;
  float Alpha = 1;
  bool DelayReplaceBack = false;
};
