-- The whole story by pointer, with lost levels, bought moves and lives that run out. It goes on from a save that it finds.
--   ./play --offscreen --no-draw --data build/story --run tests/runs/Story.lua -- [SEED] [shots]
-- It may be killed at any moment (tests/runs/kills): what the player has been shown is written down, and the next start
-- must have it.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
local player = require("tests.runs.lib.player")
local seed, shots = tonumber(arg[1]) or 1, arg[2] == "shots"

local Diary = Paths.Persistent() .. "/diary.txt"
local diary = Files.ReadText(Diary) or ""
local function Note(line)
  diary = diary .. line .. "\n"
  Files.WriteText(Diary, diary)
end
math.randomseed(seed, #diary)
Random.Seed(seed + #diary)

local function Quests() return QuestManager.Instance end

local function Tell(what)
  local me = Player()
  print(("level %2d  day %d  stars %d  gold %5d  lives %d  %s"):format(me.Info.Level, Quests().CurrentQuestDayIndex + 1, me.Star,
    me.Gold, me.LifeCount, what))
end

-- Each level gives one star, and only quests take them.
local function CheckStars()
  local spent = 0
  for _, quest in ipairs(ConfManager.Instance:LoadQuestBaseInfoSheet().DataArray) do
    if Player():GetQuestFinished(quest.QuestId) then spent = spent + quest.StarCount end
  end
  local won = Player().Info.Level - 1
  assert(Player().Star + spent == won, ("%d levels won, %d stars spent and %d left"):format(won, spent, Player().Star))
end

local function CheckDiary()
  for next in diary:gmatch("won (%d+)") do assert(Player().Info.Level >= tonumber(next), "the way to level " .. next .. " is lost") end
  local styles = {}
  for repair, style in diary:gmatch("chose (%S+) (%d)") do styles[repair] = style end
  for _, facility in ipairs(RegionManager.Instance:AllFacilities()) do
    local style = styles[facility.RepairID]
    assert(not style or facility.CurrentSelect == style, ("%s has lost style %s"):format(facility.FacilityFullGUID, style))
  end
end

local Told = { SuccessPanel = "won", PanelMoreMoves = "out of moves", LifeBuy = "out of lives", PanelSplitPack = "a pack is missing" }

local pictures = {}
local function Photograph(name, seconds)
  if not shots or pictures[name] then return end
  pictures[name] = true
  run.Seconds(seconds)
  run.Shot(name)
end

function player.Sees(kind, name)
  local now = ("%02d-"):format(Player().Info.Level)
  if kind == "chosen" then
    Note("chose " .. name)
    Tell(name)
  elseif kind == "home" then
    CheckStars()
    if Player().Star == 0 then Photograph(now .. kind, 0) end
  elseif kind == "board" or kind == "style" or kind == "talk" then
    Photograph(now .. kind, 0.8)
  elseif name == "PanelDayOverBonus2" then
    local prize = "prize " .. UIManager.Instance:Top().data.BonusId .. "."
    assert(not diary:find(prize, 1, true), "paid twice: " .. prize)
    Note(prize)
    Tell(prize)
  elseif Told[name] then
    if name == "SuccessPanel" then Note("won " .. Player().Info.Level) end
    Tell(Told[name])
  end
end

run.Scene("LoginScene")
player.PlayUntil(function() return Scenes.Active() == "ConstructGame" and ClassMubuController.IsOpen() end)
CheckDiary()
CheckStars()
Tell("at home")
story.Listen()
player.PlayUntil(function() return player.IsAtRest() and Quests():IsLastDay() and not Quests():HasQuest() end)
CheckDiary()
CheckStars()
story.ExpectNoComplaints("the story")
Photograph("end", 1.5)
Tell("the story is over")
