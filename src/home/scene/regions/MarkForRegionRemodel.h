#pragma once

/// On a region whose facilities are built from its records instead of standing in its template.
class MarkForRegionRemodel : public Component {
 public:
  bool IsEnabled = true;
  bool Done = false;  // the records have been written
};
