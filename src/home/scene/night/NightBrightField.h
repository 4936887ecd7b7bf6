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

  // TODO: shows the look of its lamps, once there is a night.
  std::string FixedLayer;
  std::string FieldId;
  std::vector<std::string> Facilities;  // full identifiers of the lamps
  std::vector<Config> NightConfigs;     // one for each combination of them
};
