CommonFunctions = {}

function CommonFunctions.ShowTip(textId, ...)
  return UIManager.Instance:Open("PanelTips", { content = Translate(textId, ...) })
end

-- On a heart with a label. The fonts have no sign for endless, so that is a picture.
function CommonFunctions.ShowLives(panel, heart)
  local endless = Player():IsInfiniteLifePeriod()
  panel:Show(heart, endless and "" or Player().LifeCount)
  if endless then heart:SetSprite(GameAssetManager.LoadSprite("UIIcons/Items/EndlessLife")) else panel:Paint(heart, "LifeLarge") end
end

-- Until the next life, or until endless lives end. Hours come as "03h14m", in letters that no Persian reads.
function CommonFunctions.LifeTime() return (Player():FormatLifeRecTime():gsub("^(%d+)h(%d+)m$", "%1:%2")) end

-- All gold is spent here. Gives whether it was paid; answers may hold OnSuccess and OnFailed.
function CommonFunctions.CostGold(cost, offerShop, answers)
  local paid = cost == 0 or Player():CostGold(cost)
  if paid then
    Player():BroadcastMainInfoChange()
  else
    CommonFunctions.ShowTip("UI_Coin_Need") -- TODO: with offerShop the shop opens, once there is one.
  end
  local answer = answers and answers[paid and "OnSuccess" or "OnFailed"]
  if answer then answer() end
  return paid
end
