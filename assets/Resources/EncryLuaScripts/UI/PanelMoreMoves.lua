-- Offers more moves when a level has run out of them. Each further purchase in the same level costs more, and contains
-- more moves or items.
local Goals = require("UI.Level.Goals")
local Wares = require("UI.Shop.Wares")

ClassPanelMoreMoves = Class(Panel)

local purchases = 0

function ClassPanelMoreMoves.AddIndex() purchases = purchases + 1 end
function ClassPanelMoreMoves.ResetIndex() purchases = 0 end

function ClassPanelMoreMoves.Offer()
  local offers = ConfManager.Instance:LoadBuyStepsSheet()
  return offers:GetBuyStepsData(math.min(purchases + 1, offers:GetBuyStepsCount()))
end

local function MovesForVideo() return UpltvFunctions.MovesIn(Tessel.Advertisement.ADSystemManager.Instance.FailLevelAdAddStepBonusID) end

function ClassPanelMoreMoves:OnEnterStart()
  local ui = self.ui
  self.way = Shop.Ways.Moves
  self.offer = ClassPanelMoreMoves.Offer()
  self:ShowText(ui.Text_Title, "UI_Level_Lose")
  self:ShowText(ui.Image_Moves, "UI_Level_Plus", self.offer.Steps)
  self:ShowText(ui.Text_Offer, self.offer.Desc, self.offer.Steps)
  CommonFunctions.ShowOffer(self, self.offer, "UI_Common_Continue", "UI_Level_GiveUp",
    { kind = "AddMoves", gain = MovesForVideo(), pay = function() self:GrantVideoMoves() end, isWanted = function() return MovesForVideo() > 0 end })
  Wares.ShowPlayersGoldInLevel(self)
  Goals.ShowInRow(self, ui.Transform_TransGoals, Levels.targets)
  self:ShowGifts(ConfManager.Instance:LoadBonusItemInfoSheet():GetBonusItemInfoDataList(self.offer.Bonus) or {})
  PlaySound("noMoreMoves")
end

function ClassPanelMoreMoves:ShowGifts(lines)
  for place, image in ipairs({ self.ui.Image_Gift1, self.ui.Image_Gift2 }) do
    self:SetShown(image, place <= #lines)
    if place <= #lines then UIWidgetHelper.LoadItemIcon(image, lines[place].ItemId) end
  end
end

function ClassPanelMoreMoves:BuyForGold()
  CommonFunctions.BuyForGold(self, self.offer, self.Grant, MoreMovePanelHelper.MoveMoveReUseItemId)
end

-- Stores what was bought. OnExitComplete adds the moves.
function ClassPanelMoreMoves:Grant(offer)
  self.bought = offer
  ConstructManager.Instance.PuzzleResult.IsPaidCoin = true
end

function ClassPanelMoreMoves:GrantVideoMoves()
  if not self:IsOpen() then return UpltvFunctions.AddExtraMovesForNextLevel(MovesForVideo()) end
  self.watched = true
  self:Close()
end

-- If the player gives up, another panel follows.
function ClassPanelMoreMoves:OnExitStart() self.OpensNext = not (self.watched or self.bought) end

-- Adds the moves after the panel has closed, so that the player sees them arrive on the board.
function ClassPanelMoreMoves:OnExitComplete()
  if self.watched then return MoreMovePanelHelper.WatchADAddMoveAndPlayOn(MovesForVideo()) end
  if self.bought then MoreMovePanelHelper.AddMoveAndPlayOn(self.bought.Steps, self.bought.Bonus) else Levels.OfferRetryOrLeave() end
end

return ClassPanelMoreMoves
