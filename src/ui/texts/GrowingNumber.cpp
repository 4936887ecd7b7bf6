#include "ui/texts/GrowingNumber.h"

#include "engine/ui/TextGraphic.h"
#include "ui/UIUtility.h"

void GrowingNumber::Add(int toAdd) {
  if (toAdd == 0) return;
  mTarget = mCurrent + toAdd;
  mCurrentSpeed = 0;
}

void GrowingNumber::AddTo(int to) {
  if (std::exchange(mTarget, to) != to) mCurrentSpeed = 0;
}

void GrowingNumber::Set(int to) { mCurrent = mLast = mTarget = to; }
int GrowingNumber::GetCurrent() const { return mCurrent; }
int GrowingNumber::GetLast() const { return mLast; }
bool GrowingNumber::IsGrowing() const { return mTarget != mCurrent; }

void GrowingNumber::OnFrame() {
  mLast = mCurrent;
  if (!IsGrowing()) {
    mFraction = 0;
    return;
  }
  const int gap = mTarget - mCurrent;
  mCurrent += gap < 0 ? gap : std::min(gap, TakeNextIncrement(static_cast<float>(gap)));
  if (NumberText) UIUtility::SetText(Object(), std::to_string(mCurrent));
}

int GrowingNumber::TakeNextIncrement(float gap) {
  if (mCurrentSpeed == 0) mCurrentSpeed = MaxTime * NumberAddInSecond > gap ? NumberAddInSecond : gap / MaxTime;
  const float counted = std::min(gap, mFraction + mCurrentSpeed * Clock::Delta());
  mFraction = counted - std::floor(counted);
  return ToInt(counted);
}
