-- Checks that the player is warned once if the disk is too full to store the save. tests/runs/full creates
-- such a disk.
local run = require("tests.runs.lib.run")
AllowErrors("No space left")
AllowErrors("cannot write") -- the disk has no room for updates, either

run.WaitForHome()
assert(not Preferences.IsDiskFull(), "the disk was already full at the start")
for part = 1, 100 do Preferences.SetText("ballast " .. part, ("x"):rep(3000)) end
Player():SaveData()
run.WaitForPanel("PanelTips")
assert(UIManager.Instance:Top().data.content == Translate("UI_Save_Full"))
run.OptionalShot("full", 1)
run.Back()

Player():SaveData()
run.Seconds(10)
assert(not UIManager.Instance:Find("PanelTips"), "the full disk was reported again")

-- The player leaves the game and frees space on the phone.
Application.Pause(true)
for part = 1, 100 do Preferences.Delete("ballast " .. part) end
assert(Preferences.IsDiskFull())
Application.Pause(false)
assert(not Preferences.IsDiskFull(), "the save was not stored after space was freed")
