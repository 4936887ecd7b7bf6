#include "tools/content/EventIcons.h"

#include "Build.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityEntranceInfoSheet.h"
#include "engine/files/Files.h"
#include "engine/files/text/Text.h"
#include "engine/script/Scripts.h"
#include "events/EventKinds.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Words.h"

namespace content {
namespace {

using Names = std::unordered_set<std::string>;

/// A world in which a script can be run for its icons alone: whatever else it asks for answers with itself.
/// "Registered" has a line for each: where it stands in the script, its name, and the event that it was given, if any.
constexpr const char* World = R"(
  local anything, libraries = {}, { ipairs = ipairs, math = math, next = next, pairs = pairs, string = string,
    select = select, table = table, tonumber = tonumber, tostring = tostring, type = type }
  local function Itself() return anything end
  local likeAnything = { __len = function() return 0 end, __pairs = function() return next, {} end }
  for _, event in ipairs({ "index", "call", "concat", "add", "sub", "mul", "div", "mod", "unm" }) do likeAnything["__" .. event] = Itself end
  for _, event in ipairs({ "newindex", "lt", "le" }) do likeAnything["__" .. event] = function() end end
  setmetatable(anything, likeAnything)
  local world = { Registered = "" }
  local icons = setmetatable({}, { __index = function(_, operation)
    return function(_, name, event)
      local _, place = pcall(error, "", 3)
      if operation ~= "RegisterActivityEntrance" or type(event) ~= "string" then event = "" end
      if operation:find("^Register") then
        world.Registered = world.Registered .. (place:match(":(%d+): $") or 1) .. " " .. name .. " " .. event .. "\n"
      end
      return anything
    end
  end })
  world.ActivityEntranceManagerContainer = { Instance = icons }
  return setmetatable(world, { __index = function(_, name) return libraries[name] or anything end })
)";

/// What it registers when it is loaded. Known are the events of each entrance.
void LearnEntrances(const SourceFile& file, const Table<std::string, Names>& known, Names& registered) {
  const std::string script = Files::ReadText(file.From).value();
  if (script.find("ActivityEntranceManagerContainer") == script.npos) return;
  const auto world = RunScript(World, "a world for icons").Get<ScriptTable>();
  try {
    RunScript(script, file.From, world);
  } catch (const ScriptError&) {  // it wants more of the world, so all that it says counts
    return EachWord(script, [&](std::string_view word, size_t) { registered.emplace(word); });
  }
  std::istringstream lines(world.Get<std::string>("Registered"));
  for (std::string line; std::getline(lines, line);) {
    std::string place, name, event;
    std::istringstream(line) >> place >> name >> event;
    registered.insert(name);
    if (!settings::HasTrials) continue;  // it may sleep
    if (!known.Has(name)) Log::Error("{}:{}: there is no entrance {}", file.From, place, name);
    if (!event.empty() && !known.Get(name).contains(event))
      Log::Error("{}:{}: ActivityContentInfo has no event {} with the entrance {}", file.From, place, event, name);
  }
}

}  // namespace

void CheckEventIcons(const Sources& sources, const std::vector<SheetTable>& sheets) {
  Names registered;
  Table<std::string, Names> known;
  EachRow<ActivityEntranceInfoData>(sheets, [&](const auto& row, const auto&) { known[row.EntranceId]; });
  EachRow<ActivityContentInfoData>(sheets, [&](const auto& event, const auto&) {
    for (const std::string& id : event.EntranceIds) known[id].insert(event.ActivityId);
  });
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
