-- What one talker says, page by page.
local Bubble = Class()

local Widest, Narrowest = 640, 170
local Slack = 70 -- lines break only between words
local Margins = { x = 64, y = 36 }
local SeatedAside = 0.25 -- in the home; no gesture moves a body so far

-- Long lines stay for as long as it takes to read them.
local function ReadingTime(line) return 1 + utf8.len(line) * 0.055 end

-- talk: lines, talker, onComplete, isAutoDestroy, and perhaps seconds, the least time of a page.
function Bubble.New(parent, talk)
  local self = setmetatable(talk, Bubble)
  self.object = GameAssetManager.LoadPrefab("Prefabs/UI/Home/Bubble"):Copy(parent)
  self.object:Get(TalkPopScreenChecker).TransFollowTarget = talk.talker
  self.page = 0
  self:Turn()
  return self
end

-- Its first frame shows it there too.
function Bubble:Follow() self.object:Get(TalkPopScreenChecker):UpdatePopPosition() end

-- A figure hops back onto its seat, while its person stays in front of it.
function Bubble:FollowIfSeated(person)
  local figure = person:Object():GetBelow(Animator)
  local body = figure and figure:Object():Child("Bip001")
  if not body then return end
  local hips = body:Place()
  local standing = figure:Place():PointToWorld(Vector3(0, hips:LocalPosition().y, 0))
  if math.abs(hips:Position().x - standing.x) < SeatedAside then return end
  local checker = self.object:Get(TalkPopScreenChecker)
  checker.TransFollowTarget = hips
  checker._heightOffset = checker._heightOffset + self.talker:Position() - standing
  self:Follow()
end

-- False when the last page was showing.
function Bubble:Turn()
  if self.page == #self.lines then return false end
  self.page = self.page + 1
  local line, words = self.lines[self.page], self.object:Child("Words")
  TranslateManager.Instance:InitTextMeshProComponent(words:Get(RichText))
  words:Get(EffectText_ShowCharAll):ShowString(line)
  self:Fit(words:Get(RichText))
  self.shown, self.due = 0, math.max(self.seconds or 0, ReadingTime(line))
  self.object:Place():SetLocalScale(Vector3(0.3, 0.3, 1))
  Sequence():Append(tweens.ScaleFlatTo(self.object, Vector2(1.05, 1.05), 0.14)):Append(tweens.ScaleFlatTo(self.object, Vector2(1, 1), 0.1))
  PlaySound("SFX_ComicBrainPic")
  return true
end

-- Lines come out about equally long.
function Bubble:Fit(label)
  local area, whole = self.object:Get(Rectangle), label:Preferred(0)
  local function HeightAt(width)
    area:SetSize(Vector2(width, 100))
    return label:Preferred(1) + Margins.y
  end
  local rows, lowest = math.ceil(whole / Widest), HeightAt(Widest + Slack + Margins.x)
  local width = math.max(Narrowest, (rows > 1 and whole / rows + Slack or whole + 4) + Margins.x)
  while rows > 1 and HeightAt(width) > lowest do width = width + Slack / 2 end
  local size = Vector2(width, HeightAt(width))
  area:SetSize(size)
  self.object:Get(BoxCollider):SetSize(size)
  self.object:Get(BoxCollider):SetOffset(size / 2)
end

-- True when it has said everything and closes by itself.
function Bubble:Step(seconds)
  self.shown = self.shown + seconds
  return self.shown >= self.due and not self:Turn() and self.isAutoDestroy
end

-- For a reader who is faster.
function Bubble:Hurry()
  if self.shown > 0.4 then self.due = 0 end
end

function Bubble:Close()
  local object = self.object
  tweens.FadeTo(object:Get(CanvasGroup), 0, 0.15):WhenOver(function() object:Destroy() end)
  if self.onComplete then Guarded(self.onComplete) end
end

return Bubble
