-- Plays a new player's first day while many of the game's functions are overridden by faulty scripts, as by a bad hot
-- fix. Each faulty call is a "slip", and is printed as "slip NAME". tests/runs/slips starts this run, and describes the
-- faults.
--   HOW     the kind of fault: handOn, forget, fail, behind, short, none or yes
--   SHARE   which functions: all functions are divided into OF shares, counted from 0
--   OF      number of shares; default 16
--   KNOWN   file with the slips of earlier runs; these functions stay as they are
local words = require("tests.runs.lib.words").ReadArguments("HOW=handOn SHARE=0 OF=16 KNOWN")
local override, taken = Override, {}
function Override(name, f)
  taken[name:match("^[^(]+")] = true
  return override(name, f)
end
taken["GameDataManager.CanPlayLocalSave"] = true -- not made faulty: the game would demand an update, and quit
local run = require("tests.runs.lib.run")
local player = require("tests.runs.lib.player")
Override = override
math.randomseed(1)
run.Quiet = true

local slips = {
  forget = function(original, ...) original(...) end,
  fail = function() error("a slip") end,
  behind = function(original, ...) original(...) error("a slip") end,
  short = function(original, first) return original(first) end,
  none = function() return nil end,
  yes = function() return true end,
}
local misleads = words.HOW == "none" or words.HOW == "yes" or words.HOW == "short"
-- Returns how many seconds the run waits for the next slip before it gives up.
local function Patience() return Scenes.Active() == "LoginScene" and 12 or misleads and 150 or 450 end
local slip = slips[words.HOW]
assert(slip or words.HOW == "handOn", "unknown value of HOW")

local known = {}
for line in (words.KNOWN and Files.ReadText(words.KNOWN) or ""):gmatch("[^\n]+") do known[line] = true end

-- Each function is faulty from its first call to the end of the next frame, then it is restored. So there is at least
-- one whole frame with the fault.
local since, last = {}, 0
local function MakeFunctionFaulty(name)
  local original
  original = Override(name, function(...)
    if not since[name] then
      since[name], last = Clock.Frame(), Clock.Frame()
      print("slip " .. name)
    end
    return slip(original, ...)
  end)
end
local function RemoveFaults()
  for name, frame in pairs(since) do
    if Clock.Frame() > frame + 1 then
      Override(name, nil)
      since[name] = nil
    end
  end
end

local function PassThrough(name)
  local original
  original = Override(name, function(...) return original(...) end)
end

for at, name in ipairs(Scripts.OverridableFunctions()) do
  if at % words.OF == words.SHARE and not taken[name:match("^[^(]+")] and not known["slip " .. name] then
    (slip and MakeFunctionFaulty or PassThrough)(name)
  end
end

local function IsOver() return player.IsAtRest() and QuestManager.Instance.CurrentQuestDayIndex > 0 end

if slip then
  AllowErrors("")
  local frames = run.Frames
  function run.Frames(count)
    for _ = 1, count or 1 do
      frames(1)
      RemoveFaults()
    end
  end
  -- The faults also affect the functions that this script calls to play. So catch errors, and try again.
  local function ActUnlessOver()
    if IsOver() then return true end
    player.Act()
    run.Seconds(0.1)
  end
  local isFine, isOver
  repeat
    isFine, isOver = pcall(ActUnlessOver)
    if not isFine then coroutine.yield() RemoveFaults() end
  until isFine and isOver or Clock.Frame() > last + Patience() * 60
  if not (isFine and isOver or misleads or last == 0) then
    error("the faulty override stopped the game: " .. tostring(select(2, pcall(player.DescribeSituation))))
  end
else
  run.WaitForScene("LoginScene")
  player.PlayUntil(IsOver)
end
