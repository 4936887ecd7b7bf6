#include "tools/content/EventDays.h"

#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "engine/core/Log.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUtil.h"
#include "framework/clock/TimeUtility.h"

namespace content {
namespace {

struct Run {
  int Open, End;
};

/// The one of the present cycle. One that is always open has none.
Run RunOf(const std::string& days) {
  const std::vector<std::string> cells = Split(days, ',');
  const auto cycle = static_cast<TimeCycleType>(TryParse<int>(cells.at(0)).value());
  const int period = TryParse<int>(cells.at(3)).value();
  const Date base = TimeUtility::SafeParseDateTime(cells.at(4), TimeUtility::GetDateTimeNow());
  const auto point = [&](int cell) { return ActivityUtil::GetTimestampOfCycleType(cycle, cells[cell], period, base); };
  return {point(1), point(2)};
}

}  // namespace

std::vector<EventDays> EventDays::Of(const std::vector<SheetTable>& tables) {
  std::vector<EventDays> events;
  EachRow<ActivityBaseInfoData>(tables, [&](const ActivityBaseInfoData& row, const SheetTable::Record& record) {
    if (!row.IsActive || !row.AllowOffline) return;
    events.push_back(
        {row.ActivityId,
         Format("{0},{1},{2},{3},{4}", row.CycleType, row.OpenTime, row.RewardTime, row.Period, row.BaseDateTime),
         Format("{0}:{1}", *record.file, record.line)});
  });
  return events;
}

void EventDays::CheckRun(const EventDays& today) const {
  const Run run = RunOf(Days);
  const int now = TimeUtility::GetTimeStamp();
  const bool isOn = run.Open <= now && now < run.End;
  if (isOn && RunOf(today.Days).Open > run.Open)
    Log::Error(
        "{}: players take part in {} now, and would begin it anew: what they have won is lost, and its gifts come "
        "twice. Leave its days as they were until it is over, on {} UTC; its OpenTime was {}",
        today.Place, Id, Date::UtcFromUnix(run.End).Text("yyyy/MM/dd HH:mm"), Split(Days, ',')[1]);
}

}  // namespace content
