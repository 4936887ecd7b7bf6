-- A normal gun and a super gun, passed directly to SuperGunManager, because no level creates them.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

run.WaitForHome()
level.Open("SixColours")
level.WaitForMove()
local board = PuzzleGameMain.PuzzleScene.CurrentBoard

local function rocketsMadeSoFar() return board:GetNodeTypeCount(NodeType.H1) + board:GetNodeTypeCount(NodeType.V1) end
local function rocketsStanding() return board:GetCurrentNodeTypeCount(NodeType.H1) + board:GetCurrentNodeTypeCount(NodeType.V1) end

local guns = SuperGunManager()
guns:AddPendingGun(GunPos(board:GetBlock(4, 4), NodeType.HV1, false))
guns:AddPendingGun(GunPos(board:GetBlock(5, 5), NodeType.HV1, true))
run.Until("the plain gun's rockets", function() return rocketsStanding() == 2 end)
run.Shot("SuperGun")
run.Until("all four of them", function() return rocketsStanding() == 4 end)
run.Until("them to go off", function() return rocketsStanding() < 4 end)
assert(rocketsMadeSoFar() == 4, "the super gun fired before its turn")

run.Until("the super gun's whole line", function() return rocketsStanding() > 5 end, 30)
run.Until("the guns to be done", function() return not guns:HavePendingGun() end, 30)
