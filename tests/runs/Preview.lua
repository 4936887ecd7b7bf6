-- Turns each figure of the house around, and steps through his animations and props:
--   ./play --run tests/runs/Preview.lua
-- With "-- shots" it plays by itself and photographs them.
local run = require("tests.runs.lib.run")

run.Home()
UIManager.Instance.ui.gameObject:SetActive(false)
for _, region in ipairs(FindAll(Region)) do region:Object():SetActive(false) end
Scenes.Load("Preview")
run.Until("the preview", function() return FindFirst(ModelPreviewEditor) end)

local function Tap(x, y) -- shares of the screen, from the upper left corner
  run.Tap(Vector2(Display.Width() * x, Display.Height() * (1 - y)))
  run.Seconds(0.5)
end

while arg[1] ~= "shots" do coroutine.yield() end
run.Seconds(1)
run.Shot("First")
Tap(1 / 12, 3 / 22)
run.Shot("Second")
Tap(11 / 12, 9 / 22)
run.Shot("Animation")
Tap(0.5, 1 - 50 / Display.Height())
run.Shot("Scrubbed")
