#pragma once

/// An area of a region that is lit by lamps at night.
class NightBrightField : public Component {
 public:
  struct Config {
    bool Visible = false;
    float Rotation = 0;
    Vector2 Size{1, 1};
    Colour TintColor;
  };
  static const Config Default;

  /// Switches one of the area's lamps. Does nothing if the facility isn't one of these lamps.
  void RefreshCurrentState(const std::string& facilityId, bool isOn);
  void RefreshCurrentState(const Config& cfg);
  /// Returns a bit mask of the lamps that are on. This is the index into NightConfigs.
  int MergeIndex() const;
  /// Switches off all lamps of this area.
  void ClearStatus();
  /// One entry for each lamp: 1 if it is on, otherwise 0.
  PROPERTY const std::vector<int>& States();

  std::string FixedLayer;
  std::string FieldId;
  std::vector<std::string> Facilities;  // "region:facility" ids of the lamps
  std::vector<Config> NightConfigs;     // one for each combination of lamps that are on
  std::string Look;                     // if set: the lamps are on while their facility has this style

 protected:
  void OnWake() override;

 private:
  std::vector<int> _states;
};
