-- Choosing a style for a facility: during a quest, during a quest in which the chosen style is packed into a parcel,
-- and for gold.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.WaitForHome()
run.ExpectErrors("GetScreenplayInfo : a choice")
AllowErrors("Show FX Fail") -- logged if an effect is still running when the next one begins
local quests, choice = QuestManager.Instance, RepairManager.Instance

local function WaitForStylePanel() return run.WaitForPanel("PanelDecorateSelect") end
local function WaitUntilClosed()
  run.Until("the strip to go", function() return not choice.IsRepairing and not UIManager.Instance:Find("PanelDecorateSelect") end)
  run.WaitUntilReady()
end
local function OpenStyleChoice(quest, facility)
  quests.CurrentProcessingQuest = quest
  facility:TriggerRepairSelect("a choice", {}, nil)
  WaitForStylePanel()
end

story.SkipTo("lobby_d1_sofa")
local sofa = story.Facility("Lobby:sofa")
Player():AddStar(1)
OpenStyleChoice("lobby_d1_sofa", sofa)
run.Press("3")
assert(sofa.CurrentSelect == "3")
run.Press("Cancel")
WaitUntilClosed()
assert(sofa.CurrentSelect == "0" and Player().Star == 1 and not quests:IsQuestFinished("lobby_d1_sofa"))

OpenStyleChoice("lobby_d1_sofa", sofa)
run.Press("2")
run.Seconds(0.5)
run.Shot("Strip")
run.Press("Confirm")
WaitUntilClosed()
assert(sofa.CurrentSelect == "2" and Player().Star == 0 and quests:IsQuestFinished("lobby_d1_sofa"))

-- Without enough gold nothing changes. After the purchase, a short animation plays, during which the choice can't be
-- closed.
Player():SetGold(1)
sofa:OnLongPress()
local strip = WaitForStylePanel()
run.Press("3")
local price = run.NumberOn(strip.object:FindInTree(DecorateItemGroup):GetSelectItem().GoldNumTxt)
run.Shot("Price")
run.Press("Confirm")
run.WaitForPanel("PanelTips")
run.Press("Ok")
assert(Player().Gold == 1 and choice.IsRepairing)
Player():SetGold(1000)
run.Press("Confirm")
choice:CloseRepair()
assert(choice.IsRepairing)
WaitUntilClosed()
local gold = Player().Gold
run.Expect(price, 1000 - gold, "price on the panel")
assert(sofa.CurrentSelect == "3")

-- If the player taps another facility, the panel shows the styles of that facility. Styles that the player owns are
-- free.
local walls = story.Facility("Lobby:walls")
walls:OnLongPress()
WaitForStylePanel()
run.Press("3")
sofa:OnClick()
assert(walls.CurrentSelect == "1" and choice.CurrentRepairName == "lobby_sofa")
run.Frames(2)
run.Press("2")
run.Press("Confirm")
WaitUntilClosed()
assert(Player().Gold == gold and sofa.CurrentSelect == "2")

-- If the payment ends later, the player gets the style that was selected at the start of the payment, even if the panel
-- now shows another facility.
local payNow, payLater = CommonFunctions.CostGold
function CommonFunctions.CostGold(_, _, answers)
  payLater = answers.OnSuccess
  return false
end
sofa:OnLongPress()
WaitForStylePanel()
run.Press("1")
run.Press("Confirm")
run.Until("the price", function() return payLater end)
run.WaitUntilReady()
walls:OnClick()
payLater()
local bought = RepairData.CreateRepairData("lobby_sofa")
bought:InitFromUserData()
assert(bought:IsPaid("1") and choice.IsRepairing and choice.CurrentRepairName == "lobby_walls")
-- The player also gets it if the panel is already closed.
payLater = nil
run.Press("3")
run.Press("Confirm")
run.Until("the price", function() return payLater end)
run.WaitUntilReady()
run.Press("Cancel")
WaitUntilClosed()
payLater()
bought = RepairData.CreateRepairData("lobby_walls")
bought:InitFromUserData()
assert(bought:IsPaid("3"), "the player paid for a style and didn't get it")
CommonFunctions.CostGold = payNow

story.SkipTo("lobby_d2_table")
OpenStyleChoice("lobby_d2_table", story.Facility("Lobby:table"))
run.Press("3")
run.Press("Confirm")
-- After the player has confirmed, an animation packs the table into a parcel. The star is spent before this animation,
-- so the chosen style must already be stored.
local stored = RepairData.CreateRepairData("lobby_table")
stored:InitFromUserData()
assert(quests:IsQuestFinished("lobby_d2_table") and stored.LastSelect == "3" and stored:IsPaid("3"))
run.Seconds(2)
run.Shot("Wrapping")
run.Seconds(2.5)
run.Shot("Package")
WaitUntilClosed()
assert(story.Facility("Lobby:table").CurrentSelect == "3")

-- If a facility is at the bottom of the view, the camera must move so that the panel doesn't cover it.
local home = ConstructManager.Instance
local foot = sofa:FindClickPopPos()
home.CameraCtrl:CameraMoveTo(Vector3(foot.x, foot.y + 4, 0), true)
run.Frames(2)
assert(home:WorldToScreen(foot).y < 0.3 * Display.Height())
sofa:OnLongPress()
strip = WaitForStylePanel()
run.Seconds(1)
assert(home:WorldToScreen(foot).y > run.PointOf(strip.object:Child("Slide/Group/Strip"):GetTransform(), 0.5, 1).y, "the panel covers the furniture that the player is choosing")
