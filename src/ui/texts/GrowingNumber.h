#pragma once

namespace engine {
class TextGraphic;
}

/// Counts a number up to its target; down it jumps.
class GrowingNumber : public Component {
 public:
  /// Counted from the value that is shown, not from the old target.
  void Add(int toAdd);
  void AddTo(int to);
  /// Writes nothing.
  void Set(int to);
  int GetCurrent() const;
  int GetLast() const;
  bool IsGrowing() const;

  float MaxTime = 1;              // of one count
  float NumberAddInSecond = 100;  // the slowest speed
  Ref<TextGraphic> NumberText;    // nothing is written without it

 protected:
  void OnFrame() override;

 private:
  int Step(float gap);

  int mTarget = 0;
  int mCurrent = 0;
  int mLast = 0;
  float mCurrentSpeed = 0;  // 0 until it is chosen
  float mFraction = 0;      // what earlier frames have counted beyond a whole number
};
