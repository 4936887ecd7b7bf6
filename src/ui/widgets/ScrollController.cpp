#include "ui/widgets/ScrollController.h"

#include "engine/core/time/Clock.h"
#include "engine/ui/EndlessList.h"
#include "ui/widgets/MonthItemController.h"
#include "ui/widgets/YearItemController.h"

namespace {

constexpr float SlowEnough = 30;  // below this speed, the wheel stops at an entry; in units per second
constexpr float ImmediateSpeed = 1000000;

}  // namespace

void ScrollController::OnFrame() {
  if (!lsr) return;
  deltaTime += Clock::Delta();
  if (deltaTime < threshold) return;
  if (!std::exchange(inited, true)) return lsr->Stop();
  ItemStart = lsr->FirstShown();
  ItemEnd = lsr->EndOfShown();
  Velocity = lsr->Velocity();
  if (lsr->Dragging() || std::abs(Velocity.y) >= SlowEnough) return;
  // If the finger didn't move before it was lifted, the speed is 0, and the wheel can be between two entries. In this
  // case, scroll to the nearest entry.
  if (Velocity.y != 0)
    ScrollToIndex(Velocity.y > 0 ? ItemStart + 1 : ItemStart);
  else if (lsr->TopEntry() != _index || !lsr->IsAlignedToEntry())
    ScrollToIndex(lsr->TopEntry());
}

void ScrollController::ScrollToIndex(int idx) {
  _index = idx;
  lsr->Stop();
  lsr->ScrollTo(idx, ImmediateSpeed);
}

int ScrollController::GetSelectYear() const { return YearItemController::GetYear(_index); }

int ScrollController::GetSelectMonth() const { return MonthItemController::GetMonth(_index); }

int ScrollController::GetIndexByYear(int year) { return YearItemController::GetIndex(year); }

int ScrollController::GetIndexByMonth(int month) { return MonthItemController::GetIndex(month); }
