-- A few days by the sea, from the first scene to the lighthouse, by pointer alone: six levels, four things for the home, and
-- what happens without a life. With the word "shots" it photographs what the player sees.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local tutorial = require("tests.runs.lib.tutorial")
local Id, Panels = "Act_SublineConstruct_Hawaii_2020", "SublineConstructHawaii2020/CSP"

tutorial.Know(49) -- its own lesson is the last one
run.WithEvents = { [Id] = true }

local seen, shots = {}, 0
local function Shot(name, seconds)
  shots = shots + 1
  run.Picture(("%02d-%s"):format(shots, name), seconds)
end
function player.Sees(kind, name)
  seen[name] = true
  if kind ~= "home" then Shot(kind, 0.6) end
end

local function Sea() return ActivityManager.Instance:GetActivity(Id) end
local function Look(thing) return RegionManager.Instance:FindFacilityByGUID(thing).CurrentSelect end
local Rest = player.Rest
local function Show(panel, name)
  local shown = run.Panel(panel)
  run.Seconds(0.8)
  Shot(name or panel:match("[^/]*$"))
  return shown
end

run.HavePacks()
run.Home()
event.Reach(Id)
player.PlayUntil(function() return seen[Panels .. "SublineConstructMain"] end)
Rest()
assert(seen.Seaside, "nobody has shown the icon")
local own = Player()
own:AddLifeToMax() -- all of them: none comes back with the time that he waits for
local lives, stars, mainLevel = own.LifeCount, own.Star, own.Info.Level

-- A thing that is still locked can be looked at. Its tick leads to the guide, and that into the next level.
run.Press("Seaside")
Show(Panels .. "SublineConstructMain")
run.Press("sea_dovecote")
Show("PanelDecorateBuySubline", "Locked")
assert(Look("Garden:dovecote") == "Hawaii")
run.Press("Confirm")
Show(Panels .. "Guide", "GuideAgain")
assert(Look("Garden:dovecote") ~= "Hawaii")
run.Press("Apply")
run.Panel("StartLevel")
run.Press("Close")
run.Press("Seaside")
run.Panel(Panels .. "SublineConstructMain")
run.Press("All")
Show(Panels .. "PreviewAll")
run.Press("Close")
run.Panel(Panels .. "SublineConstructMain")
run.Press("Close")

local function Enter()
  run.Press("SeasideLevel")
  Show("StartLevel", "Before" .. Sea().LevelProgress + 1)
  level.Start()
  level.Settle()
end

-- ---- Without a life

Sea():SetLife(2)
Enter()
Shot("Level")
level.Lose()
Show("StartLevel", "Again") -- one is left
level.Start()
level.Settle()
level.Lose()
run.Scene("ConstructGame")
Rest()
assert(Sea().LifeCount == 0)
run.Press("SeasideLevel")
Show(Panels .. "SublineConstructLifeBuy", "NoLife")
event.Wait(1801)
run.Seconds(2.5)
Shot("OneLife")
assert(Sea().LifeCount == 1)
run.Press("Close")
run.Calm()

-- A video brings one, gold all of them, and both lead on into the level.
own.Info.TotalLoginDays = 2
own:AddGold(Sea().BuyLifePrice, "test")
local gold = own.Gold
for way, count in run.InOrder({ Video = 1, Pay = Sea().BuyLifeQuantity }) do
  Sea():SetLife(0)
  run.Press("SeasideLevel")
  Show(Panels .. "SublineConstructLifeBuy", way)
  run.Press(way)
  run.Until("the lives", function() return Sea().LifeCount == count end)
  run.Seconds(1)
  run.Press("Close")
  run.Panel("StartLevel")
  run.Press("Close")
end
assert(own.Gold == gold - Sea().BuyLifePrice)

-- A video may come while he looks, and a nervous thumb asks for one only.
local HasVideo = "Tessel.Advertisement.ADSystemManager.HasRewardVideoReady"
event.Wait(601) -- the last one was watched just now
Sea():SetLife(0)
Override(HasVideo, function() return false end)
run.Press("SeasideLevel")
local hut = Show(Panels .. "SublineConstructLifeBuy", "NoVideo")
assert(not run.Shows("Video"))
Override(HasVideo, nil)
run.Until("the video's button", function() return run.Shows("Video") end, 5)
run.Seconds(0.5)
ServiceDesk.Plan("Ads", "Show", { frames = 60 })
local video = run.PointOf(hut.object:Get(PPCASublineConstructLife).AdButton)
run.Tap(video)
run.Seconds(0.2)
run.Tap(video)
run.Until("the life", function() return Sea().LifeCount == 1 end)
assert(not UIManager.Instance:Find("PanelLoginTips"), "the second tap has asked for another video")
run.Seconds(1)
run.Press("Close")
run.Panel("StartLevel")
run.Press("Close")

-- ---- All six levels, and what they bring

local Things = { "Garden:swing", nil, "Garden:postbox", "Garden:bench", nil, "Garden:dovecote" }
for number = 1, 6 do
  Enter()
  assert(Levels.title == Translate("UI_Common_Level", number))
  level.Win()
  Show("SuccessPanel", "Won" .. number)
  run.Press("Continue")
  run.Seconds(0.4)
  Shot("Away" .. number)
  run.Scene("ConstructGame")
  Rest()
  if Things[number] then
    run.Press("Seaside")
    Show(Panels .. "SublineConstructMain", "New" .. number)
    local name = Things[number]:gsub("Garden:", "sea_")
    run.Press(name)
    Show("PanelDecorateBuySubline", "Take" .. number)
    run.Press("Confirm")
    run.Gone("PanelDecorateBuySubline")
    Rest()
    Shot("Home" .. number)
    assert(Look(Things[number]) == "Hawaii")
  end
end
run.Press("SeasideLevel")
Show(Panels .. "SublineConstructMain", "All")
run.Press("Close")
assert(lives == own.LifeCount and stars == own.Star and mainLevel == own.Info.Level, "the main road has moved")

-- Nothing is left to win or to take, so the next start does not invite him.
seen[Panels .. "Guide"] = nil
event.ReturnAnew(Id)
Rest()
assert(not seen[Panels .. "Guide"], "he is led to levels that he has won")
assert(run.Shows("Seaside"))

-- The last day passes while another try is offered. He hears of it before he leaves.
Sea():SetLevelProgress(0)
Enter()
level.Lose()
run.Panel("StartLevel")
event.Wait(event.Told()[Id].NextStateCountDown + 1)
run.Until("the last day", function() return not Sea().SublineConstructActOpen end)
run.Press("Start")
Show("PanelTips", "Over")
run.Press("Ok")
run.Scene("ConstructGame")

-- Whoever still looks at its things hears it, too, and is led home when there is nothing left to take.
Rest()
UIManager.Instance:Open(Panels .. "SublineConstructMain", { actId = Id })
run.Press("All")
run.Panel("PanelTips")
run.Press("Ok")
run.Calm()
assert(not UIManager.Instance:Top())

-- The looks outlast the event.
event.Return()
Rest()
for _, thing in pairs(Things) do assert(Look(thing) == "Hawaii", thing .. " has lost its look") end

-- The hut is free again for him as long as something that he has won waits to be taken.
local function IsFreeAgain()
  Player():SaveData()
  GameDataManager.Instance:OnCheckSendData()
  run.Seconds(3)
  return event.Told()[Id].State == Protocol.ActivityStateV2.AC_OPEN
end
Sea():SetLevelProgress(6)
Sea():SetRenderLevelProgress(6)
assert(not IsFreeAgain())
event.Wait(12 * event.Day)
assert(not IsFreeAgain())
Sea():ResetFacilityStyles()
Sea():SetRenderLevelProgress(0)
Rest()
run.Press("Seaside") -- what is new there is heard, though the event is over
run.Panel(Panels .. "SublineConstructMain")
run.Seconds(2)
run.Press("Close")
assert(IsFreeAgain())
