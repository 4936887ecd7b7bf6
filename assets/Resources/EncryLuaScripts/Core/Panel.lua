-- Base of every panel and node. An instance has
--   ui      its controls by kind and name: Button_Buy, Text_Title, Image_Icon, Transform_TransRows
--   object  its scene object
--   data    the opener's table, or an empty one
-- A class may set Layer ("Home", "Stack", "Notice"), NoNeedMask, and EnterSeconds for an entrance that is longer or shorter than
-- usual, and call WantBars.
-- What costs something or cannot be taken back has a SeenFirst on its button, in the template.
Panel = Class()
Panel.Layer = "Stack"

-- Until it closes, or goes with its scene. An answer that comes late asks this first.
function Panel:IsOpen() return not self.closing and not IsNull(self.object) end

-- Of a class or a panel: "In" shows a scene's bar above the mask, "Out" sends it away, and nil leaves it as it is.
function Panel:WantBars(status, left, right, bottom)
  self.RStatusBarStatus, self.RLeftBarStatus, self.RRightBarStatus, self.RBottomBarStatus = status, left, right, bottom
end

local HastyTap = 0.4 -- seconds after the first

local timers = 0

-- f gets the panel. Nothing happens while the UI is locked or once the panel closes.
function Panel:Click(button, f)
  if not IsThere(f) then return end
  button.Clicked:Add(function()
    if self:IsOpen() and UIManager.CanClickStatic() then f(self) end
  end)
end

-- The same for a button that may mean something else a moment later, or opens a window of another program, which takes its
-- time: a hasty second tap does not count.
function Panel:ClickOnce(button, f)
  if not IsThere(f) then return end
  local last = -HastyTap
  self:Click(button, function()
    local isHasty = Clock.Time() - last < HastyTap
    last = Clock.Time()
    if not isHasty then f(self) end
  end)
end

-- Whether he can have seen what has come by itself, and shows since then. Before, a tap or a pull was meant for something
-- else, and must not take it along.
function Panel.IsSeen(since) return since ~= nil and SeenFirst.CanHaveSeen(Clock.Time() - since) end

-- f gets the panel and the event's data, as long as the panel's object lives.
function Panel:Listen(event, f)
  if not IsThere(f) then return end
  return EventManager.AddListener(event, function(data) f(self, data) end, self.object)
end

-- Outlasts the end of a level, which wipes tweens and frame timers, but not the panel's object.
function Panel:After(seconds, f)
  if not IsThere(f) then return end
  timers = timers + 1
  TimerUtility.Instance:AddDelay("Panel" .. timers, seconds, function() f(self) end, self.object)
end

-- A number, in groups of three digits, or words that need no translation, on a label or on the label that lies on a button
-- or picture.
function Panel:Show(control, text)
  local label, translator = control:Object():GetBelow(TextGraphic, In.WholeTree), TranslateManager.Instance
  if label:Font() ~= translator.CurrentFontAsset then translator:InitTextMeshProComponent(label) end
  label:SetText(math.type(text) == "integer" and UIWidgetHelper.Grouped(tostring(text)) or tostring(text))
end

function Panel:Say(control, textId, ...) self:Show(control, Translate(textId, ...)) end

-- A sprite as "atlas:name"; a bare name is one of the panels' own pictures.
function Panel:Paint(control, sprite)
  local atlas, name = sprite:match("^(.*):(.*)$")
  control:Object():Get(Image):SetSprite(GameAssetManager.LoadAltasSprite(atlas or "Pictures/Panels", name or sprite))
end

-- A bar of the kit, from 0 to 1.
function Panel:Fill(bar, share) bar:Object():Get(Slider):SetShare(share) end

function Panel:SetShown(control, shown) control:Object():SetActive(shown and true or false) end

-- Gives a copy of the template below the parent for each id, in their order. It stays as long as its id does, or whoever
-- presses it when there is news would press in vain. A new one first goes to begin, with the panel and its id.
function Panel:KeepRows(parent, template, ids, begin)
  local wanted, known, objects = {}, {}, {}
  for _, id in ipairs(ids) do wanted[id] = true end
  for _, row in ipairs(self.keptRows or {}) do
    if wanted[row.id] then known[row.id] = row.object else row.object:Destroy() end
  end
  self.keptRows = {}
  for at, id in ipairs(ids) do
    local object = known[id]
    if not object then
      object = GameAssetManager.LoadPrefab(template):Copy(parent:Object())
      begin(self, object, id)
    end
    object:SetIndex(at - 1)
    self.keptRows[at], objects[at] = { id = id, object = object }, object
  end
  return objects
end

-- Calls what the opener has put under the key, once only. What must be answered is answered in LeadOn or OnExitComplete,
-- which come however the panel was closed.
function Panel:Answer(key, ...)
  self.answered = self.answered or {}
  local f = self.data[key]
  if not f or self.answered[key] then return end
  self.answered[key] = true
  f(...)
end

-- A panel over this one, which steps back by itself and comes again when the upper one goes.
function Panel:OpenSubPopPanel(name, data)
  local panel = UIManager.Instance:Open(name, data)
  if panel then panel.parent = self end
end

-- "None" and "ReShow" need nothing.
function Panel:ProcessParentPopPanel(kind)
  if kind == "Destroy" and self.parent then self.parent:Close() end
end

-- Opens what comes next: as this one leaves, or what lies below would light up in between. Called also after it has failed.
function Panel:LeadOn() end

function Panel:Close()
  if self.Layer == "Stack" and self:IsOpen() then PlaySound("UIPanelOut") end
  UIManager.Instance:Pop(self)
end

-- By the cross or the back key, which is deaf as long as the cross is. A panel that must stay gives false.
function Panel:OnBack()
  local cross = self.object:Child("Frame/Close")
  local first = cross and cross:Get(SeenFirst)
  if not first or first:IsSeen() then self:Close() end
  return true
end
