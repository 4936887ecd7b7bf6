#pragma once

/// Values that a construct effect (a repair animation) changes on its facility. This component is on the effect's node
/// "ReplaceFacility", which is the facility's parent while the effect plays.
class FacilityAnimationData : public Component {
 public:
  static constexpr const char* Node = "ReplaceFacility";

  float ColorAdd = 0;
  float Alpha = 1;
  bool DelayReplaceBack = false;
};
