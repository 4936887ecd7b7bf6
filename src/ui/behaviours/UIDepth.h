#pragma once

/// Changes the sorting orders of all drawings on its object and below to consecutive numbers, starting at
/// `SortingOrder`. The drawings keep their relative order.
class UIDepth : public Component {
 public:
  void SetDepth();

  int SortingOrder = 0;

 protected:
  void OnFirstFrame() override;
};
