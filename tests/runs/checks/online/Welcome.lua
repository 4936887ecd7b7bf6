-- A guest signs in where another save lies, and takes that. The home is built anew, and then it shows the gift for signing in.
local run = require("tests.runs.lib.run")
run.WithEvents = false
run.HavePacks()
run.Home()
run.Server("state", '{"logins": {"fb_arash": "1003"}}')
Player().Info.Level = 7
Player():SaveData()
run.Press("Profile")
run.Panel("PanelProfile")
run.Press("Account")
local place = run.PointOf(UIManager.Instance:Find("PanelProfile").ui.Button_Account)
run.Until("the question", function() return UIManager.Instance:Find("ChooseProcess") end)
for _ = 1, 4 do -- he has not seen it yet
  run.Tap(place)
  run.Seconds(0.1)
end
run.Panel("ChooseProcess")
run.Press("Server")
run.Until("the other save", function() return Player().Info.UserName == "کاوه" end)
run.Prizes()
assert(require("UI.Home.Counters").Awaited() == run.Holds(372001), "it was counted before he could see it")
run.Collect()
assert(Scenes.Active() == "ConstructGame" and Player().Gold == 800 + run.Holds(372001), Player().Gold)
run.Seconds(3)
assert(not UIManager.Instance:Top(), "it is shown again")
