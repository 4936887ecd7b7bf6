-- Panel that counts the bricks of a won level. Its C++ class closes it after the entrance animation.
local CSPPreSuccess = Class(require("UI.Compiled"))
CSPPreSuccess.EnterSeconds = 1.5

local CountFrom, CountSeconds = 0.5, 0.6

function CSPPreSuccess:OnEnterStart()
  local gain, bricks = self.data.SuccData, self:Part("Bricks")
  if not gain then return end
  self:Paint(self:Part("Clover"), "Texture/Tower/Things:Clover" .. gain.CurrentCloverLevel)
  self:ShowText(self:Part("Gain"), "tower_bricks", gain.AddScore)
  local shown = gain.PreStepScore
  self:Show(bricks, shown)
  tweens.Change(self.object, function() return shown end, function(now)
    shown = now
    self:Show(bricks, math.floor(now))
  end, gain.CurStepScore, CountSeconds):Delayed(CountFrom)
end

-- Panels with a C++ class get no `self.ui`, so this finds a part by its name.
function CSPPreSuccess:Part(name) return self.object:Child("Frame/" .. name):GetTransform() end

return CSPPreSuccess
