#pragma once

namespace engine {
class TextGraphic;
}

/// A number that counts up to its target. If the target is lower, the number changes at once.
class GrowingNumber : public Component {
 public:
  /// Sets the target to the number that is currently shown plus `toAdd`. The previous target is ignored.
  void Add(int toAdd);
  /// Counts up to `to`. Doesn't add this number.
  void AddTo(int to);
  /// Changes the number at once, but doesn't update the text.
  void Set(int to);
  int GetCurrent() const;
  /// Returns the number that was shown in the previous frame, not the target.
  int GetLast() const;
  bool IsGrowing() const;

  float MaxTime = 1;              // maximum duration of counting, in seconds
  float NumberAddInSecond = 100;  // minimum speed of counting, per second
  Ref<TextGraphic> NumberText;    // null: the text isn't updated

 protected:
  void OnFrame() override;

 private:
  int TakeNextIncrement(float gap);

  int mTarget = 0;
  int mCurrent = 0;
  int mLast = 0;
  float mCurrentSpeed = 0;  // 0: not calculated yet
  float mFraction = 0;      // fraction that is left over from the previous frames
};
