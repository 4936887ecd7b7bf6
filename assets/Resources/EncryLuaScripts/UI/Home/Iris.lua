-- Shows that time passes: a black screen closes in a circle around a face, shows a few words, and opens again.
local Iris = Class()

local Seconds, FadeSeconds = 0.8, 0.35 -- duration of the circle's movement, and of the fading words
local Open = 5200 -- width of the circle when no black is visible
local FaceHeight = 1.7 -- in world units, above the given position, which is at the feet

function Iris.New(panel)
  return setmetatable({ panel = panel, ui = panel.ui, shut = 0, goal = 0, shown = 0, due = 0 }, Iris)
end

-- Closes or opens the circle. If it is still moving, the earlier movement ends at once, and its onComplete is called.
function Iris:Set(visible, position, textId, onComplete)
  if self.moving then self.shut = self.goal end
  local overtaken = self.onComplete
  self.goal, self.onComplete, self.moving = visible and 1 or 0, onComplete, true
  local words = visible and textId ~= "" and Translate(textId)
  -- How long the words have been shown, and how long they must be shown, in seconds.
  self.shown, self.due = 0, words and ReadingTime(words) or 0
  self.panel:Show(self.ui.Text_Later, words or "")
  local home = ConstructManager.Instance
  self.ui.Image_Iris:GetTransform():SetPosition(position + home:WorldToCanvas(Vector3(0, FaceHeight, 0)) - home:WorldToCanvas(Vector3()))
  self:Draw()
  if overtaken then overtaken() end
end

function Iris:Draw()
  local width = Open * (1 - self.shut) ^ 2
  self.panel:SetShown(self.ui.Transform_TransLater, self.shut > 0)
  self.ui.Image_Iris:Object():Get(Rectangle):SetSize(Vector2(width, width))
  self.ui.Text_Later:SetAlpha(math.min(1, self.shown / FadeSeconds))
end

function Iris:Step(seconds)
  if not self.moving then return end
  if self.shut ~= self.goal then
    self.shut = MoveTowards(self.shut, self.goal, seconds / Seconds)
  elseif self.shown < self.due then
    self.shown = self.shown + seconds
  else
    local onComplete = self.onComplete
    self.moving, self.onComplete = false, nil
    return onComplete and onComplete()
  end
  self:Draw()
end

function Iris:Speaks() return self.shut == 1 and self.shown < self.due end

-- Ends the words early when the player taps, but only after they could be read.
function Iris:EndWordsEarly()
  if self.shown > SeenFirst.Seconds then self.due = 0 end
end

return Iris
