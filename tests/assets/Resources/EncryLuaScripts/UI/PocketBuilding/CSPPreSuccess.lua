-- After a won level its bricks are counted. The compiled half closes the panel when it has appeared.
local CSPPreSuccess = Class(require("UI.Compiled"))
CSPPreSuccess.EnterSeconds = 1.5

local CountFrom, CountSeconds = 0.5, 0.6

function CSPPreSuccess:OnEnterStart()
  local ui, gain = self.ui, self.data.SuccData
  if not gain then return end
  self:Paint(ui.Image_Clover, "Texture/Tower/Things:Clover" .. gain.CurrentCloverLevel)
  self:Say(ui.Text_Gain, "tower_bricks", gain.AddScore)
  local bricks = gain.PreStepScore
  self:Show(ui.Image_Bricks, bricks)
  tweens.Change(self.object, function() return bricks end, function(now)
    bricks = now
    self:Show(ui.Image_Bricks, math.floor(now))
  end, gain.CurStepScore, CountSeconds):Delayed(CountFrom)
end

return CSPPreSuccess
