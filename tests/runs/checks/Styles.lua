-- The choice of a style: in a quest, as a package, and for gold.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.Home()
run.Expect("GetScreenplayInfo : a choice")
AllowErrors("Show FX Fail") -- one effect may still run when the next begins
local quests, choice = QuestManager.Instance, RepairManager.Instance

local function Strip() return run.Panel("PanelDecorateSelect") end
local function Closed()
  run.Until("the strip to go", function() return not choice.IsRepairing and not UIManager.Instance:Find("PanelDecorateSelect") end)
  run.Calm()
end
local function ChooseIn(quest, facility)
  quests.CurrentProcessingQuest = quest
  facility:TriggerRepairSelect("a choice", {}, nil)
  Strip()
end

story.SkipTo("lobby_d1_sofa")
local sofa = story.Facility("Lobby:sofa")
Player():AddStar(1)
ChooseIn("lobby_d1_sofa", sofa)
run.Press("3")
assert(sofa.CurrentSelect == "3")
run.Press("Cancel")
Closed()
assert(sofa.CurrentSelect == "0" and Player().Star == 1 and not quests:IsQuestFinished("lobby_d1_sofa"))

ChooseIn("lobby_d1_sofa", sofa)
run.Press("2")
run.Seconds(0.5)
run.Shot("Strip")
run.Press("Confirm")
Closed()
assert(sofa.CurrentSelect == "2" and Player().Star == 0 and quests:IsQuestFinished("lobby_d1_sofa"))

-- Too little gold changes nothing; then the tag is torn, and nothing closes the choice meanwhile.
Player():SetGold(1)
sofa:OnLongPress()
Strip()
run.Press("3")
run.Shot("Price")
run.Press("Confirm")
run.Panel("PanelTips")
run.Press("Ok")
assert(Player().Gold == 1 and choice.IsRepairing)
Player():SetGold(1000)
run.Press("Confirm")
choice:CloseRepair()
assert(choice.IsRepairing)
Closed()
local gold = Player().Gold
assert(gold < 1000 and sofa.CurrentSelect == "3")

-- A tap on other furniture moves the choice there; what is owned is free.
local walls = story.Facility("Lobby:walls")
walls:OnLongPress()
Strip()
run.Press("3")
sofa:OnClick()
assert(walls.CurrentSelect == "1" and choice.CurrentRepairName == "lobby_sofa")
run.Frames(2)
run.Press("2")
run.Press("Confirm")
Closed()
assert(Player().Gold == gold and sofa.CurrentSelect == "2")

-- What is paid for later is what was chosen then, though the choice has moved on.
local payNow, payLater = CommonFunctions.CostGold
function CommonFunctions.CostGold(_, _, answers)
  payLater = answers.OnSuccess
  return false
end
sofa:OnLongPress()
Strip()
run.Press("1")
run.Press("Confirm")
run.Until("the price", function() return payLater end)
run.Calm()
walls:OnClick()
payLater()
local bought = RepairData.CreateRepairData("lobby_sofa")
bought:InitFromUserData()
assert(bought:IsPaid("1") and choice.IsRepairing and choice.CurrentRepairName == "lobby_walls")
run.Press("Cancel")
Closed()
CommonFunctions.CostGold = payNow

story.SkipTo("lobby_d2_table")
ChooseIn("lobby_d2_table", story.Facility("Lobby:table"))
run.Press("3")
run.Press("Confirm")
-- The star is gone before the package is wrapped, so the style must be stored by then.
local stored = RepairData.CreateRepairData("lobby_table")
stored:InitFromUserData()
assert(quests:IsQuestFinished("lobby_d2_table") and stored.LastSelect == "3" and stored:IsPaid("3"))
run.Seconds(2)
run.Shot("Wrapping")
run.Seconds(2.5)
run.Shot("Package")
Closed()
assert(story.Facility("Lobby:table").CurrentSelect == "3")

-- What stands low in the view comes out from under the strip.
local home = ConstructManager.Instance
local foot = sofa:FindClickPopPos()
home.CameraCtrl:CameraMoveTo(Vector3(foot.x, foot.y + 4, 0), true)
run.Frames(2)
assert(home:WorldToScreen(foot).y < 0.3 * Display.Height())
sofa:OnLongPress()
local strip = Strip()
run.Seconds(1)
assert(home:WorldToScreen(foot).y > run.PointOf(strip.object:Child("Slide/Group/Strip"):Place(), 0.5, 1).y, "he cannot see what he chooses")
