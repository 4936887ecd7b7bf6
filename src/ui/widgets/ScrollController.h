#pragma once

namespace engine {
class EndlessList;
}

/// On a wheel of years or months: lets it run out, and settles it on an entry.
class ScrollController : public Component {
 public:
  /// The entry that is chosen.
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
  int ItemStart = 0, ItemEnd = 0;  // of the entries that have cells
  Vector2 Velocity;

 protected:
  void OnFrame() override;

 private:
  AUTHORED float threshold = 0.5f;  // seconds until the list has found its place
  bool inited = false;
  float deltaTime = 0;
  int _index = 0;
};
