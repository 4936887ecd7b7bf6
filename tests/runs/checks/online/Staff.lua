-- Changes that the support staff make while the game is running: an event is extended, stopped and opened again, and an
-- offensive name is replaced. The player must not lose any progress.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local Night, Decent, Tokens = "Act_Construct_LunarFestival_2020", "مهمان", 9

run.InstallPacks()
run.WaitForHome()
local saves, player = GameDataManager.Instance, Player()

local function WaitForAnswers() run.Until("the answers", function() return TesselHttpManager.Instance:IsIdle() end) end
local function RenameOnServer(name)
  player.Info.UserName = "بد"
  player:SaveData()
  run.CallServer("state", ('{ "players": { "%s": { "rename": "%s" } } }'):format(player.Info.UDID, name))
end
local function WaitForName(name, what)
  run.Until("the other name " .. what, function() return player.Info.UserName == name end)
  WaitForAnswers()
end

-- ---- The name changes during a level, and after a won level that is not uploaded yet.

for _, isUnderWay in ipairs({ true, false }) do
  local name, reached, stars = Decent .. tostring(isUnderWay), player.Info.StoredLevel, player.Star
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  level.Start()
  RenameOnServer(name)
  if isUnderWay then
    saves:OnCheckSendData()
    WaitForName(name, "during a level")
  end
  level.PlayToWin()
  run.Press("Continue")
  run.WaitForHome()
  WaitForName(name, "behind a level")
  assert(player.Info.StoredLevel == reached + 1 and player.Star == stars + 1, "the correction of the name removed a level")
end

-- ---- The dates of an event change.

event.JoinNextRun(Night, nil, true)
event.CloseGreetings()
local function Festival() return ActivityManager.Instance:GetActivity(Night) end
local function OpenFor(seconds) run.CallServer("state", ('{ "events": { "%s": { "open_for": %d } } }'):format(Night, seconds)) end
local number = Festival().ActivitySn
Festival():SetTokenValue(Tokens)

OpenFor(30)
event.ReloadEventsAndHome(Night)
OpenFor(5 * event.Day)
run.Seconds(40) -- until the event's original end has passed and the game has asked the server again
assert(Festival().IsOpen and Festival().ActivitySn == number and Festival():GetTokenValue() == Tokens, "the extended event has restarted, or lost its tokens")
assert(Festival().SecondsToClose > 4 * event.Day, "the event does not show its new end")

OpenFor(0)
event.CloseGreetings()
local gold = player.Gold
event.ReloadEventsAndHome(Night)
event.CloseGreetings()
assert(not Festival().IsOpen and Festival():GetTokenValue() == 0 and player.Gold > gold, "the tokens were not paid")

OpenFor(event.Day)
event.ReloadEventsAndHome(Night)
assert(Festival().IsOpen and Festival().ActivitySn == number and Festival().JoinTimes == 1, "the event restarted")

run.CallServer("state", ('{ "events": { "%s": { "start": %d } } }'):format(Night, TimeUtility.GetTimeStamp()))
event.ReloadEventsAndHome(Night)
assert(Festival().IsOpen and Festival().ActivitySn == number + 1 and Festival().JoinTimes == 2, "the player was not invited to the next run")
