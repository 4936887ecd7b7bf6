#pragma once

/// Marks a region whose facilities are built from RegionRemodelData instead of being part of the prefab.
class MarkForRegionRemodel : public Component {
 public:
  bool IsEnabled = true;
  bool Done = false;  // the RegionRemodelData was generated
};
