-- The bird event is disabled in the released game; this check enables it. The bird grows with each of three wins.
-- During a level, special pieces fill the bird's energy ring. When the ring is full, the bird throws planes onto the
-- board. With the command-line argument "shots", the check saves a screenshot of each step.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local event = require("tests.runs.lib.event")

local Id = "Act_Shuriken"
local Shot = run.OptionalShot

event.Enable(Id, ShurikenActivity)

run.WaitForHome()
Player().Info.Level = 8
local function Bird() return ActivityManager.Instance:GetActivity(Id) end
local function Ring() return UIManager.Instance.ui.gameObject:FindInTree(PCCAShruikenEnergyConverter, In.WholeTree) end
local function Planes() return #PuzzleGameMain.PuzzleScene.CurrentBoard:GetActiveItemBlocks(NodeType.Cross) end
local function WaitForHomeAndCloseGreetings()
  run.WaitForHome()
  event.CloseGreetings()
end
local function Win()
  level.Win()
  run.Seconds(1)
  Shot("BirdWon" .. Bird():GetShurikenLevel())
  run.Press("Continue")
  WaitForHomeAndCloseGreetings()
end
local function Begin()
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  run.Seconds(1)
  Shot("BirdStart" .. Bird():GetShurikenLevel())
  level.Start()
  level.WaitForMove()
end

-- Before the first win, the bird doesn't appear in levels.
Begin()
assert(not Ring())
Win()
run.Expect(Bird():GetShurikenLevel(), 1, "growth of the bird")

-- When the ring is full, the bird throws three planes as soon as the board is idle. The player can't make moves
-- meanwhile.
Bird():SetShurikenLevel(3)
Begin()
Shot("BirdRing")
local before = Planes()
for _ = 1, 3 do PlaneEventManager():CollectItem(NodeType.Merged_Area5, Ring():GetTransform(), true) end
run.Until("the planes", function() return Bird():GetShurikenTimes() == 1 end)
assert(LevelInspectorManager.Instance.clickMask:Active())
level.WaitForMove()
Shot("BirdThrew")
run.Expect(Planes(), before + 3, "planes")
Win()

-- The player loses a level while the ring is full and energy is still flying to it. The bird loses one growth step.
Begin()
level.Move()
level.WaitForMove()
for _ = 1, 3 do PlaneEventManager():CollectItem(NodeType.Merged_Area5, Ring():GetTransform(), true) end
PuzzleGameMain.Instance:SetMoveStep(0)
run.WaitForPanel("PanelMoreMoves")
run.Press("Close")
run.WaitForPanel("StartLevel")
run.Press("Close")
WaitForHomeAndCloseGreetings()
run.Expect(Bird():GetShurikenLevel(), 2, "growth of the bird")
