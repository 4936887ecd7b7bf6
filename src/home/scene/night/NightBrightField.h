#pragma once

/// An area of a region that lamps light at night.
class NightBrightField : public Component {
 public:
  struct Config {
    bool Visible = false;
    float Rotation = 0;
    Vector2 Size{1, 1};
    Colour TintColor;
  };
  static const Config Default;

  /// A facility that is none of its lamps is ignored.
  void RefreshCurrentState(const std::string& facilityId, bool isOn);
  void RefreshCurrentState(const Config& cfg);
  /// A bit for each lamp that is on.
  int MergeIndex() const;
  void ClearStatus();
  /// 0 or 1 for each lamp.
  PROPERTY const std::vector<int>& States();

  std::string FixedLayer;
  std::string FieldId;
  std::vector<std::string> Facilities;  // full identifiers of the lamps
  std::vector<Config> NightConfigs;     // one for each combination of them
  std::string Look;                     // lamps that belong to a look: on while it is worn, and never switched

 protected:
  void OnWake() override;

 private:
  std::vector<int> _states;
};
