#include "tools/content/EventDays.h"

#include "clock/TimeUtility.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "engine/core/Log.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUtil.h"
#include "events/EventKinds.h"

namespace content {
namespace {

struct Run {
  int Open, End;
};

/// Returns when the event opens and ends in its current cycle, for example in this week. Don't call it for events that
/// are always open: they have no cycles.
Run CurrentRunOf(const std::string& days) {
  const std::vector<std::string> cells = Split(days, ',');
  const auto cycle = static_cast<TimeCycleType>(TryParse<int>(cells.at(0)).value());
  const int period = TryParse<int>(cells.at(3)).value();
  const Date base = TimeUtility::SafeParseDateTime(cells.at(4), TimeUtility::GetDateTimeNow());
  const auto point = [&](int cell) { return ActivityUtil::GetTimestampOfCycleType(cycle, cells[cell], period, base); };
  return {point(1), point(2)};
}

constexpr int MaxOpenEvents = 3, HalfADay = TimeUtility::DAY_TO_SECOND / 2, DaysAhead = 366;

struct Event {
  ActivityBaseInfoData row;
  const SheetTable::Record* record;
  /// Returns when the event opens and ends in its current cycle, for example in this week. An event that is always open
  /// has no end.
  Run CurrentRun() const {
    const auto cycle = static_cast<TimeCycleType>(row.CycleType);
    if (cycle == TimeCycleType::SelfRefresh) return {0, std::numeric_limits<int>::max()};
    const Date base = TimeUtility::SafeParseDateTime(row.BaseDateTime, TimeUtility::GetDateTimeNow());
    const auto point = [&](const std::string& time) {
      return ActivityUtil::GetTimestampOfCycleType(cycle, time, row.Period, base);
    };
    return {point(row.OpenTime), point(row.CloseTime)};
  }
};

}  // namespace

std::vector<EventDays> EventDays::Of(const std::vector<SheetTable>& tables) {
  std::vector<EventDays> events;
  EachRow<ActivityBaseInfoData>(tables, [&](const ActivityBaseInfoData& row, const SheetTable::Record& record) {
    if (!row.IsActive || !row.AllowOffline) return;
    events.push_back(
        {row.ActivityId,
         Format("{0},{1},{2},{3},{4}", row.CycleType, row.OpenTime, row.RewardTime, row.Period, row.BaseDateTime),
         record.Place()});
  });
  return events;
}

void EventDays::CheckRunContinues(const EventDays& today) const {
  const Run run = CurrentRunOf(Days);
  const int now = TimeUtility::GetTimeStamp();
  const bool isOn = run.Open <= now && now < run.End;
  if (isOn && CurrentRunOf(today.Days).Open > run.Open)
    Log::Error(
        "{}: players are taking part in {}. With other dates it would restart: they would lose their progress, and get "
        "the prizes again. Keep its dates until it ends, on {} UTC. Its OpenTime was {}",
        today.Place, Id, Date::UtcFromUnix(run.End).Text("yyyy/MM/dd HH:mm"), Split(Days, ',')[1]);
}

/// Logs an error if too many events are open on one day. Leaves out events whose days come from the server, because
/// only the server knows these days.
void CheckCalendar(const std::vector<SheetTable>& tables) {
  std::vector<Event> events;
  EachRow<ActivityBaseInfoData>(tables, [&](const ActivityBaseInfoData& row, const SheetTable::Record& record) {
    const bool isAwake = row.IsActive && row.AllowOffline && !KindOf(row.ActivityId).className.empty();
    const bool isPartOfAnother = !row.ParentActivityId.empty();
    if (isAwake && !isPartOfAnother && record.faulty.empty()) events.push_back({row, &record});
  });
  const int offset = TimeUtility::CHEAT_TIME_OFFSET;
  for (int step = 0; step < 2 * DaysAhead; ++step) {
    TimeUtility::CHEAT_TIME_OFFSET = offset + step * HalfADay;
    const int now = TimeUtility::GetTimeStamp();
    std::vector<std::pair<int, const Event*>> open;
    for (const Event& event : events)
      if (const Run run = event.CurrentRun(); run.Open <= now && now < run.End) open.emplace_back(run.Open, &event);
    if (open.size() <= MaxOpenEvents) continue;
    std::string others;
    const Event* last = std::ranges::max(open).second;
    for (const auto& [since, event] : open)
      if (event != last) others += (others.empty() ? "" : ", ") + event->row.ActivityId;
    last->record->LogError(Format(
        "too many live events on {0}: this one, {1}. At most {2} can be open at once. Give one of them other dates",
        Date::UtcFromUnix(now).Text("yyyy/MM/dd"), others, MaxOpenEvents));
    break;
  }
  TimeUtility::CHEAT_TIME_OFFSET = offset;
}

}  // namespace content
