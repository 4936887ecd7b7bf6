#pragma once

/// Renumbers the drawings on and below its object upwards from one order, as they stand to each other.
class UIDepth : public Component {
 public:
  void SetDepth();

  int SortingOrder = 0;

 protected:
  void OnFirstFrame() override;
};
