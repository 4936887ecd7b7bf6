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

/// Environment for running a script only to see which icons it registers. Any other global or result is a dummy value
/// that can be called, indexed and used in calculations. For each icon, "Registered" gets a text line with the line
/// number in the script, the icon's name, and its event, if any.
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

/// Collects the icons that a script registers when it is loaded. `known` has the events of each icon.
void CollectIconsRegisteredByScript(const SourceFile& file, const Table<std::string, Names>& known, Names& registered) {
  const std::string script = Files::ReadText(file.From).value();
  if (script.find("ActivityEntranceManagerContainer") == script.npos) return;
  const auto world = RunScript(World, "a world for icons").Get<ScriptTable>();
  try {
    RunScript(script, file.From, world);
  } catch (const ScriptError&) {
    // The script needs more than the dummy environment. So count each word in it as a registered icon.
    return EachWord(script, [&](std::string_view word, size_t) { registered.emplace(word); });
  }
  std::istringstream lines(world.Get<std::string>("Registered"));
  for (std::string line; std::getline(lines, line);) {
    std::string place, name, event;
    std::istringstream(line) >> place >> name >> event;
    registered.insert(name);
    // A release lacks the events of tests/assets, but its scripts still register their icons.
    if (!settings::HasTrials) continue;
    if (!known.Has(name))
      Log::Error("{}:{}: unknown entrance {}. ActivityEntranceInfo lists them", file.From, place, name);
    if (!event.empty() && !known.Get(name).contains(event))
      Log::Error("{}:{}: the event {} does not have the entrance {} in ActivityContentInfo", file.From, place, event,
                 name);
  }
}

}  // namespace

void CheckEventIconsAreRegistered(const Sources& sources, const std::vector<SheetTable>& sheets) {
  Names registered;
  Table<std::string, Names> known;
  EachRow<ActivityEntranceInfoData>(sheets, [&](const auto& row, const auto&) { known[row.EntranceId]; });
  EachRow<ActivityContentInfoData>(sheets, [&](const auto& event, const auto&) {
    for (const std::string& id : event.EntranceIds) known[id].insert(event.ActivityId);
  });
  sources.EachFile([&](const SourceFile& file) {
    if (file.From.ends_with(".lua")) CollectIconsRegisteredByScript(file, known, registered);
  });
  EachRow<ActivityContentInfoData>(sheets, [&](const auto& event, const auto&) {
    const EventKind& kind = KindOf(event.ActivityId);
    const bool sleeps = kind.className.empty();
    if (sleeps || SourceCodeOf(std::string(kind.className)).find("RegisterEntrance(") != std::string::npos)
      registered.insert(event.EntranceIds.begin(), event.EntranceIds.end());
  });
  EachRow<ActivityEntranceInfoData>(sheets, [&](const auto& row, const SheetTable::Record& record) {
    if (!registered.contains(row.EntranceId))
      record.LogError(Format("the icon {0} never appears: no script registers it, nor does the class of its event",
                             row.EntranceId));
  });
}

}  // namespace content
