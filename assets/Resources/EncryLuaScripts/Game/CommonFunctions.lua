local Counters = require("UI.Home.Counters")

CommonFunctions = {}

function CommonFunctions.ShowTip(textId, mood)
  return UIManager.Instance:Open("PanelTips", { content = Translate(textId), mood = mood })
end

-- Long numbers in a text, with a mark before each three digits.
function CommonFunctions.Grouped(text) return UIWidgetHelper.Grouped(tostring(text)) end

-- What stands where a price is shown. For gold: a row with GoldCost; for money: the id of a product.
function CommonFunctions.PriceText(offer)
  if type(offer) == "string" then return CommonFunctions.Grouped(Tessel.Vesmer.PayHelper.Instance:GetProductPriceStr(offer)) end
  return offer.GoldCost
end

-- The video is the large way for who cannot pay, and else the small one. Gives whether it is the large one now.
local function ShowVideo(panel, offer, buyText, video, canPay)
  local ui = panel.ui
  local function OfferWhen(button, isForRich, gain)
    UpltvFunctions.Offer(panel, button, video.kind, gain, video.pay,
      function() return canPay() == isForRich and (not video.isWanted or video.isWanted()) end)
  end
  OfferWhen(ui.Button_Video, true, Translate("UI_Level_Plus", video.gain))
  OfferWhen(ui.Button_Watch, false, Translate("UI_Video_Gain", video.gain))
  panel:Say(ui.Text_VideoWords, "UI_Video_Watch")
  panel:Say(ui.Text_PayWords, buyText)
  panel:Show(ui.Button_Pay, CommonFunctions.PriceText(offer))
  panel:Click(ui.Button_Pay, panel.Buy)
  return function() return ui.Button_Watch:Object():Active() end
end

-- On a panel with the kit's "Offer" and an operation Buy. What the player can do is green: to pay, or else to watch a video,
-- or else the way out. video, with the kit's "SmallerWay": what UpltvFunctions.Offer takes, as kind, gain, pay, isWanted.
function CommonFunctions.ShowOffer(panel, offer, buyText, declineText, video)
  local ui = panel.ui
  local function CanPay() return Player().Gold >= offer.GoldCost end
  panel:Say(ui.Button_Buy, buyText)
  panel:Say(ui.Button_Decline, declineText)
  panel:Show(ui.Text_Price, CommonFunctions.PriceText(offer))
  local canWatch = video and ShowVideo(panel, offer, buyText, video, CanPay) or function() return false end
  local function Refresh()
    local watches = canWatch()
    if video then
      panel:SetShown(ui.Button_Buy, not watches)
      panel:SetShown(ui.Button_Pay, watches)
    end
    panel:Paint(ui.Button_Buy, CanPay() and "ButtonGreen" or "ButtonOff")
    panel:Paint(ui.Button_Decline, (CanPay() or watches) and "ButtonOrange" or "ButtonGreen")
  end
  Refresh()
  panel:Listen("OnMainInfoChanged", Refresh) -- he may have bought gold
  panel:Listen("OnSecond", Refresh) -- a video comes and goes
  panel:Click(ui.Button_Buy, panel.Buy)
  panel:Click(ui.Button_Decline, panel.Close)
end

-- On a heart with a label. The fonts have no sign for endless, so that is a picture.
function CommonFunctions.ShowLives(panel, heart)
  local endless = Player():IsInfiniteLifePeriod()
  panel:Show(heart, endless and "" or Player().LifeCount)
  if endless then heart:SetSprite(GameAssetManager.LoadSprite("UIIcons/Items/EndlessLife")) else panel:Paint(heart, "LifeLarge") end
end

-- How many, or for how long.
function CommonFunctions.CountOf(item)
  if not Tessel.Construct.UserInfoManager.IsInfiniteLifeItem(item.ItemId) then return CommonFunctions.Grouped(item.Quantity) end
  return UIWidgetHelper.TimeOfEndlessLives(item.ItemId, item.Quantity)
end

-- What was won, as a card with picture and count, which the panel can later bring to its counter. None for what has no
-- picture.
function CommonFunctions.ShowPrize(panel, parent, item)
  local kind = ConfManager.Instance:LoadItemBaseInfoSheet():GetItemBaseInfoData(item.ItemId)
  if not kind or kind.Icon == "" then return end
  local prize = GameAssetManager.LoadPrefab("Prefabs/UIItem/Prize"):Copy(parent)
  prize:Child("Icon"):Get(Image):SetSprite(GameAssetManager.LoadSprite("UIIcons/" .. kind.Icon))
  panel:Show(prize:Child("Count"):Get(Rectangle), CommonFunctions.CountOf(item))
  panel.prizes = panel.prizes or {}
  table.insert(panel.prizes, { card = prize, item = item })
  return prize
end

-- Several side by side.
function CommonFunctions.ShowPrizes(panel, parent, items, step, scale)
  local prizes = {}
  for _, item in ipairs(items) do table.insert(prizes, (CommonFunctions.ShowPrize(panel, parent, item))) end
  for at, prize in ipairs(prizes) do
    prize:Get(Rectangle):SetAnchoredPosition(Vector2((at - (#prizes + 1) / 2) * step * Onwards(), 0))
    prize:Place():SetLocalScale(Vector3(scale, scale, 1))
  end
  return prizes
end

-- A bonus of Config/Item/BonusItemInfo is his at once, and he sees it come. cause: a text of TriggerEventPattern's; look: what
-- else PanelDayOverBonus2 is told.
function CommonFunctions.GivePrize(bonusId, cause, look)
  local isKnown = ConfManager.Instance:LoadBonusItemInfoSheet():GetBonusItemInfoDataList(bonusId)
  if not isKnown then return Log.Error("There is no bonus " .. tostring(bonusId)) end -- or he would open an empty box
  Player():ReceiveBonus(bonusId, cause)
  Player():SaveData()
  look = look or {}
  look.BonusId = bonusId
  return UIManager.Instance:Open("PanelDayOverBonus2", look)
end

-- The one way to sell for gold. offer is a row with GoldCost; what it names is granted even if the payment comes when
-- something else is shown. grant gets the panel, the row and the cause to book. reportedAs: unless the row has a BonusId.
-- The panel's way, one of Shop.Ways, tells what helps who is short of gold.
function CommonFunctions.Buy(panel, offer, grant, reportedAs)
  if not IsThere(grant) then return end
  local cost, bonusId = offer.GoldCost, reportedAs or offer.BonusId
  local function OnSuccess()
    grant(panel, offer, TriggerEventPattern.Instance:GoldBuyReward(tostring(bonusId)))
    SensorsAnalysisManager.Instance:ResBuyItem(bonusId, cost)
    Player():SaveData()
    Player():BroadcastMainInfoChange()
    PlaySound("UI_goldPurchase")
    Counters.Bring(panel)
  end
  CommonFunctions.CostGold(cost, panel.way, { OnSuccess = OnSuccess })
end

-- All gold is spent here. Gives whether it was paid; answers may hold OnSuccess and OnFailed. offerShop leads who is short
-- of it to the shop; it may be one of Shop.Ways. Nothing costs nothing: a price of 0 is a fault in a sheet, and nobody gets
-- the goods. Compiled code tells the reports itself, and also hands over the panel that asks, which nothing here needs.
function CommonFunctions.CostGold(cost, offerShop, answers)
  if cost <= 0 then Log.Error("Something is for sale without a price") end
  local paid = cost > 0 and Player():CostGold(cost)
  if paid then
    Player():BroadcastMainInfoChange()
  elseif offerShop then
    Shop.Help(type(offerShop) == "table" and offerShop or {})
  else
    CommonFunctions.ShowTip("UI_Coin_Need")
  end
  local answer = answers and answers[paid and "OnSuccess" or "OnFailed"]
  if answer then answer() end
  return paid
end
