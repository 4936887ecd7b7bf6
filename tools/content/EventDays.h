#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// The days on which a live event is open, from its row in the config sheet. A change of these days reaches the players
/// with the next release or update. Until then, the installed game keeps the old days.
struct EventDays {
  std::string Id;
  std::string Days;   // "2,4/0000,7/2359,0,": cycle, opening time, end, period and base day
  std::string Place;  // "file:line" in today's content; empty for a released version

  /// Returns the days of all active events that can run without the server. The days of other events come from the
  /// server.
  static std::vector<EventDays> Of(const std::vector<SheetTable>& tables);
  /// Logs an error if players are taking part in the event now, and would have to start again with the new days.
  /// `today`: the event's days in the content that is being checked.
  void CheckRunContinues(const EventDays& today) const;
};

/// Logs an error for the first day on which too many live events are open at once.
void CheckCalendar(const std::vector<SheetTable>& tables);

}  // namespace content
