-- Three weeks of a player who looks in once a day, with everything due that a day can bring. It greets him one after
-- another, and his quests only when nothing else has. With "-- shots" it photographs each home.
local run = require("tests.runs.lib.run")
local player = require("tests.runs.lib.player")
local story = require("tests.runs.lib.story")
local event = require("tests.runs.lib.event")
math.randomseed(3)
run.Quiet = true

local windows = {}
function player.Sees(kind, name)
  local isAsked = windows[#windows] == "PanelRebuy" -- he has pressed for his goods, and sees them
  if kind == "panel" and not (isAsked and name == "PanelDayOverBonus2") then table.insert(windows, name) end
end

local function PlayQuest()
  local quests = QuestManager.Instance
  if quests:IsDayFinished() and not quests:IsLastDay() then Story.EndDay() end
  local quest = quests:HasQuest() and story.OpenQuest()
  if not quest then return 0 end
  story.Skip(quest)
  return story.Quest(quest).StarCount
end

-- He goes to bed after a lost level, without a life, and has paid for something that has not come.
local function HaveTrouble()
  local unanswered = Planned()
  unanswered.never = true
  ServiceDesk.Plan("Store", "Consume", unanswered)
  PurchaseFunctions.Instance:OnBuyProductByID("PanelShop", "coins_small", function() end)
  run.Until("the payment", function() return #Player().Info.UnhandledOrderId > 0 end)
  Player():CostLife(Player().LifeCount)
  ConstructManager.Instance.PuzzleResult.IsFail = true
end

run.HavePacks()
run.Scene("ConstructGame")
player.PlayUntil(player.IsAtRest)
for day = 1, 21 do
  Player().Info.Level = math.min(GameLevelManager.LevelCount, Player().Info.Level + math.max(1, PlayQuest() + PlayQuest()))
  Player().Info.TotalLoginDays = day + 1
  Player():SaveData()
  UpltvFunctions.LeaveLevel(true) -- he went to bed after a win
  if day % 3 == 0 then HaveTrouble() end
  event.Wait(event.Day)
  player.StayAway()
  windows = {}
  run.Until("the game to begin anew", function() return Scenes.Active() ~= "ConstructGame" end)
  player.Rest()
  local greetings = table.concat(windows, ", ")
  print(("day %d: %s"):format(day, greetings))
  assert(#windows < 2 or not greetings:find("PanelNewQuest"), "the quests greet behind others")
  run.Picture(("Day%02d"):format(day))
end
