#include "tools/content/EventIcons.h"

#include "Build.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityEntranceInfoSheet.h"
#include "engine/files/Files.h"
#include "engine/files/text/Text.h"
#include "events/EventKinds.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Words.h"

namespace content {
namespace {

using Names = std::unordered_set<std::string>;

/// "RegisterActivityEntrance("Lanterns", …)" and its like.
void LearnEntrances(const SourceFile& file, const Names& known, Names& registered) {
  constexpr std::string_view Call = "Entrance(\"";
  const std::string script = Files::ReadText(file.From).value();
  for (size_t at = script.find(Call); at != script.npos; at = script.find(Call, at)) {
    at += Call.size();
    const std::string name = script.substr(at, script.find('"', at) - at);
    if (settings::HasTrials && !known.contains(name))  // else it may sleep
      Log::Error("{}:{}: there is no entrance {}", file.From, LineOf(script, at), name);
    registered.insert(name);
  }
}

}  // namespace

void CheckEventIcons(const Sources& sources, const std::vector<SheetTable>& sheets) {
  Names known, registered;
  EachRow<ActivityEntranceInfoData>(sheets, [&](const auto& row, const auto&) { known.insert(row.EntranceId); });
  sources.EachFile([&](const SourceFile& file) {
    if (file.From.ends_with(".lua")) LearnEntrances(file, known, registered);
  });
  EachRow<ActivityContentInfoData>(sheets, [&](const auto& event, const auto&) {
    const EventKind& kind = KindOf(event.ActivityId);
    const bool sleeps = kind.className.empty();
    if (sleeps || SourceOf(std::string(kind.className)).find("RegisterEntrance(") != std::string::npos)
      registered.insert(event.EntranceIds.begin(), event.EntranceIds.end());
  });
  EachRow<ActivityEntranceInfoData>(sheets, [&](const auto& row, const SheetTable::Record& record) {
    if (!registered.contains(row.EntranceId))
      record.Fail(Format("neither a script nor its event's class registers the icon {0}", row.EntranceId));
  });
}

}  // namespace content
