-- A second device meets the save of the first, takes it, and writes to the support. It needs the sample server and
-- fresh data:   ./play --data /tmp/second --device-id phone --run tests/runs/TwoSaves.lua
local run = require("tests.runs.lib.run")

run.Calm()
run.Panel("ChooseProcess")
run.Back()
run.Tap(Vector2(5, 5))
run.Seconds(2)
run.Shot("ChooseProcess")
assert(UIManager.IsPanelExistStatic("ChooseProcess") and not ConstructManager.Instance:IsFinishLoading())
run.Press("Server")
run.Home()
assert(Player().Info.StoredLevel == 5 and Player().Gold == 800 and GameDataManager.Instance.IsLoginSuccess)

UIManager.Instance:Open("PanelFeedback")
local panel = run.Panel("PanelFeedback")
panel.ui.TextInput_Content:SetText("بازی‌ام برگشت!")
panel:Send()
run.Until("the question to arrive", function() return panel.outcome == "Sent" end)
assert(panel.ui.TextInput_Content:Text() == "")
