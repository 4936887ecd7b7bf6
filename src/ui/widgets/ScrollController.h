#pragma once

namespace engine {
class EndlessList;
}

/// Lets a wheel of years or months slow down, and then stops it exactly at an entry.
class ScrollController : public Component {
 public:
  /// The selected entry.
  PROPERTY int Index() const { return _index; }
  void SetIndex(int value) { _index = value; }
  PROPERTY bool IsMoving() const { return std::abs(Velocity.y) > 0.01f; }
  void SetInitIndex(int idx) { _index = idx; }
  void ScrollToIndex(int idx);
  int GetSelectYear() const;
  int GetSelectMonth() const;
  static int GetIndexByYear(int year);
  static int GetIndexByMonth(int month);

  Ref<EndlessList> lsr;
  int ItemStart = 0, ItemEnd = 0;  // the entries from ItemStart to ItemEnd - 1 have cells
  Vector2 Velocity;

 protected:
  void OnFrame() override;

 private:
  /// Seconds after the start in which this component does nothing. The list moves to its initial position during this
  /// time.
  AUTHORED float threshold = 0.5f;
  bool inited = false;
  float deltaTime = 0;
  int _index = 0;
};
