-- The actions of tutorials. An action's arguments are self[1], self[2] and so on. Cells are given by their index.
local Actions = {}

local function Present(step)
  local manager = UIManager.Instance
  local panel = manager:Find("PanelTutorial") or step and manager:Open("PanelTutorial")
  if panel then panel:Present(step) end
end

-- Base class. OnGameEvent is called for each event, and returns true when the action is done: by default at the first
-- event.
local Action = Class()

function Action:OnGameEvent() return true end

-- Base class of actions that end when the player taps.
local Tapped = Class(Action)

function Tapped:OnGameEvent() return false end

function Tapped:ShowUntilTap(step)
  function step.onTap()
    Present(nil)
    TutorialAction.BroadCastActionDone(self.tutorialId, self.actionId, 0.01)
  end
  Present(step)
end

-- Base class of actions on the board. Only the cells in `touchable` react to the player, until an event of the action's kind
-- comes.
local OnBoard = Class(Action)

function OnBoard:ShowUntilEvent(text, touchable, highlighted)
  TutorialAction.SetLimitedBlocks(touchable, #touchable)
  TutorialAction.ShowNodeHighLight(highlighted, #highlighted)
  Present({ text = text, cells = highlighted, from = touchable[1], to = touchable[#touchable] })
end

function OnBoard:OnGameEvent(event)
  if event.TutorialEventType ~= self.kind then return false end
  TutorialAction.ClearLimitedBlocks()
  TutorialAction.HideNodeHighLight()
  Present(nil)
  return true
end

-- Say(textId, path): shows a text. If there is a path, it highlights the button there.
Actions.Say = Class(Tapped)

function Actions.Say:StartAction() self:ShowUntilTap({ text = self[1], path = self[2] }) end

-- Meet(textId, kind, …): highlights the cells that contain one of these NodeTypes or layers. For jars, it also shows their
-- exits. Without a kind it shows the whole board.
Actions.Meet = Class(Tapped)

local function HoldsAnyOf(cell, kind, ...)
  if ... and HoldsAnyOf(cell, ...) then return true end
  local piece, layer = cell.StayingNode, PopableElementType[kind]
  if piece and piece.Type == NodeType[kind] then return true end
  return layer and (cell.PuzzleStatuses:Contains(layer) or piece and piece.PuzzleStatuses:Contains(layer))
end

function Actions.Meet:StartAction()
  local cells, lit = {}, {}
  for _, cell in ipairs(PuzzleGameMain.PuzzleScene.CurrentBoard.ActiveBlocks) do
    local holds = cell:IsSceneBlock() and self[2] and HoldsAnyOf(cell, table.unpack(self, 2))
    local isShown = cell:IsSceneBlock() and (not self[2] or self[2] == "DropCollect" and cell.CanDropCollect)
    if holds then table.insert(lit, cell.Index) end
    if holds or isShown then table.insert(cells, cell.Index) end
  end
  self:ShowUntilTap({ text = self[1], cells = #cells > 0 and cells or nil, lit = #lit > 0 and lit or nil, isOverview = #cells > #lit })
end

-- Point(path, textId): points at a button, given as "PANEL/NAME", or as "NAME" for a button of the scene's UI. It waits
-- until the button can be pressed.
Actions.Point = Class(Tapped)

function Actions.Point:StartAction() self:ShowUntilTap({ path = self[1], points = true, text = self[2] }) end

-- Swap(from, to, textId, …): the player swaps two cells. The other arguments are the other cells of the match, which are
-- highlighted, too.
Actions.Swap = Class(OnBoard)
Actions.Swap.kind = TutorialEventEnum.PopHappend

function Actions.Swap:StartAction() self:ShowUntilEvent(self[3], { self[1], self[2] }, { self[1], self[2], table.unpack(self, 4) }) end

-- Fire(from, to, textId): the player swaps a special piece. The action is skipped if a cascade has already set the piece
-- off.
Actions.Fire = Class(Actions.Swap)

function Actions.Fire:StartAction()
  local piece = PuzzleGameMain.PuzzleScene.CurrentBoard:GetBlock(self[1]).StayingNode
  self.isGone = not (piece and piece:IsItemNode())
  if not self.isGone then Actions.Swap.StartAction(self) end
end

function Actions.Fire:OnGameEvent(event) return self.isGone or Actions.Swap.OnGameEvent(self, event) end

-- Strike(cell, textId): the player uses the selected tool on this cell.
Actions.Strike = Class(OnBoard)
Actions.Strike.kind = TutorialEventEnum.UserPuzzlePowerDone

function Actions.Strike:StartAction() self:ShowUntilEvent(self[2], { self[1] }, { self[1] }) end

-- Wait(kind): waits for an event of this TutorialEventEnum.
Actions.Wait = Class(Action)

function Actions.Wait:StartAction() Present({}) end

function Actions.Wait:OnGameEvent(event) return event.TutorialEventType == TutorialEventEnum[self[1]] end

-- Flag(name, on): sets or resets a flag of TutorialBlackBoard. The end of the scene resets all flags.
Actions.Flag = Class(Action)

local flags = {}

function Actions.Flag:StartAction()
  flags[self[1]] = self[2] == "true" or nil
  TutorialBlackBoard.Instance:SetFlagAction(self[1], not flags[self[1]])
end

function Actions.Flag.ResetAll()
  for flag in pairs(flags) do TutorialBlackBoard.ResetFlag(flag) end
  flags = {}
end

-- Give(item, n): fills the player's stock of an item up to n, and explains the item.
Actions.Give = Class(Tapped)

function Actions.Give:StartAction()
  local missing = math.max(self[2] - Player():GetUserItemQuantity(self[1]), 0)
  Player():TutorialEnsureItem(self[1], self[2])
  self:ShowUntilTap({ gift = { ItemId = self[1], Quantity = missing } })
end

-- Note(textId), for side tutorials: shows a text while the player plays on. Note() removes the text.
Actions.Note = Class(Action)

function Actions.Note:StartAction() Present(self[1] ~= "" and { text = self[1], isNote = true } or nil) end

return Actions
