-- A guest signs in to an account that has another save, and chooses that save. The home scene is loaded again, and then
-- shows the bonus for signing in.
local run = require("tests.runs.lib.run")
run.WithEvents = false
run.InstallPacks()
run.WaitForHome()
run.CallServer("state", '{"logins": {"fb_arash": "1003"}}')
Player().Info.Level = 7
Player():SaveData()
run.Press("Profile")
run.WaitForPanel("PanelProfile")
run.Press("Account")
local place = run.PointOf(UIManager.Instance:Find("PanelProfile").ui.Button_Account)
run.Until("the question", function() return UIManager.Instance:Find("ChooseProcess") end)
for _ = 1, 4 do -- taps that were meant for the profile must not answer the question
  run.Tap(place)
  run.Seconds(0.1)
end
local card = run.WaitForPanel("ChooseProcess").ui.Image_ServerCard:Object()
local promised = card:Child("_Gold"):FindInTree(TextGraphic, In.WholeTree):Text()
run.Press("Server")
run.Until("the other save", function() return Player().Info.UserName == "کاوه" end)
run.WaitForPrizePanel()
assert(require("UI.Home.Counters").HiddenGold() == run.QuantityInBonus(372001), "the gift was added to the counter before the player saw it")
run.CollectPrizes()
assert(Scenes.Active() == "ConstructGame", "the player has left the home scene")
run.Expect(CommonFunctions.GroupDigits(Player().Gold - run.QuantityInBonus(372001)), promised, "gold of the chosen save")
run.Seconds(3)
assert(not UIManager.Instance:Top(), "the gift was shown again")
