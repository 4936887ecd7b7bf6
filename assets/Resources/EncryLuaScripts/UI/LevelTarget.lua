-- Tells the targets when a level opens, and is gone before the first move.
local Goals = require("UI.Level.Goals")

local LevelTarget = Class(Panel)
LevelTarget.Layer = "Notice"

local Seconds, Swell = 2.2, 1.35

function LevelTarget:OnEnterStart()
  local goals = self.ui.Transform_TransGoals
  self:Say(self.ui.Text_Title, "UI_Level_Collect")
  Goals.Show(self, goals, Levels.targets, #Levels.targets, 760 / Swell)
  goals:SetLocalScale(Vector3(Swell, Swell, 1))
  PlaySound("TargetAppear")
  self:After(Seconds, self.Close)
end

function LevelTarget:OnExitStart() PlaySound("TargetDisappear") end

return LevelTarget
