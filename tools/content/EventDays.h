#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// When a live event runs, as its row tells. Players go by what they have until an update comes.
struct EventDays {
  std::string Id;
  std::string Days;   // "2,4/0000,7/2359,0,": the cells that tell from when to when, the cycle first
  std::string Place;  // in today's content, as "file:line"; empty in a record

  /// Of those that go by the sheet.
  static std::vector<EventDays> Of(const std::vector<SheetTable>& tables);
  /// Logs an error when who takes part in it now would begin its run anew by these days.
  void CheckRun(const EventDays& today) const;
};

/// Finds days on which more live events are open than a player can follow.
void CheckCalendar(const std::vector<SheetTable>& tables);

}  // namespace content
