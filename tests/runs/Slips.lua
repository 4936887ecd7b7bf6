-- A new player's first day, on which a share of the game's operations is replaced by script: tests/runs/slips plays it.
--   HOW     what stands in their place; see below
--   SHARE   counted from 0, of OF shares of all operations
--   KNOWN   a file of the slips that earlier runs have made, as they are printed here: "slip NAME"
local words = require("tests.runs.lib.words").Read("HOW=handOn SHARE=0 OF=16 KNOWN")
local override, taken = Override, {}
function Override(name, f)
  taken[name:match("^[^(]+")] = true
  return override(name, f)
end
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
-- Seconds without another slip, in which a day that goes on comes to its end.
local function Patience() return Scenes.Active() == "LoginScene" and 12 or misleads and 150 or 450 end
local slip = slips[words.HOW]
assert(slip or words.HOW == "handOn", "there is no such slip")

local known = {}
for line in (words.KNOWN and Files.ReadText(words.KNOWN) or ""):gmatch("[^\n]+") do known[line] = true end

-- Each slips from its first call to the end of the next frame: a whole one, whoever called first.
local since, last = {}, 0
local function Slip(name)
  local original
  original = Override(name, function(...)
    if not since[name] then
      since[name], last = Clock.Frame(), Clock.Frame()
      print("slip " .. name)
    end
    return slip(original, ...)
  end)
end
local function Recover()
  for name, frame in pairs(since) do
    if Clock.Frame() > frame + 1 then
      Override(name, nil)
      since[name] = nil
    end
  end
end

local function HandOn(name)
  local original
  original = Override(name, function(...) return original(...) end)
end

for at, name in ipairs(Scripts.Replaceable()) do
  if at % words.OF == words.SHARE and not taken[name:match("^[^(]+")] and not known["slip " .. name] then
    (slip and Slip or HandOn)(name)
  end
end

local function IsOver() return player.IsAtRest() and QuestManager.Instance.CurrentQuestDayIndex > 0 end

if slip then
  AllowErrors("")
  local frames = run.Frames
  function run.Frames(count)
    for _ = 1, count or 1 do
      frames(1)
      Recover()
    end
  end
  -- He is hit by the slips as well, and tries again.
  local function TryOn()
    if IsOver() then return true end
    player.Act()
    run.Seconds(0.1)
  end
  local isFine, isOver
  repeat
    isFine, isOver = pcall(TryOn)
    if not isFine then coroutine.yield() Recover() end
  until isFine and isOver or Clock.Frame() > last + Patience() * 60
  if not (isFine and isOver or misleads or last == 0) then
    error("a slip has ended the day: " .. tostring(select(2, pcall(player.Situation))))
  end
else
  run.Scene("LoginScene")
  player.PlayUntil(IsOver)
end
