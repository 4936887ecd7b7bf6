-- The store confirms two payments while an update restarts the game. At this moment, no script can hear of them. So both
-- purchases wait for the home scene. One of the products has no items: a script grants it when it hears of the purchase.
local run = require("tests.runs.lib.run")
local Purse, Pass = "coins_small", "coins_handful"

local rowOf
rowOf = Override("ShopInfoSheet.GetShopInfoData", function(sheet, id)
  local row = rowOf(sheet, id)
  if id == Pass then row.BonusId = 0 end
  return row
end)

-- Listens for purchases like a script that main.lua loads, so it hears nothing before main.lua has run.
local isMainLoaded, heard = false, {}
local runMain
runMain = Override("Tessel.Lua.LuaManager.DoPatchDone", function(manager)
  runMain(manager)
  isMainLoaded = true
  EventManager.AddListener("OnPayResult", function(result) table.insert(heard, result.ProductId .. (result.Success and " bought" or " failed")) end)
end)

local function CountConsumed()
  local count = 0
  for _, entry in ipairs(FakeServices.LoggedCalls("Store")) do
    if entry.call == "Consume" then count = count + 1 end
  end
  return count
end

run.WaitForHome()
local gold = Player().Gold
for _, product in ipairs({ Purse, Pass }) do
  FakeServices.Plan("Store", "Buy", { frames = 60 })
  PurchaseFunctions.Instance:OnBuyProductByID(nil, product)
end
RestarterManager.Instance:KillAndRestartGame()
run.WaitForScene("LoginScene")
-- Without an answer about updates, the game waits 4 seconds before it runs main.lua.
run.CallServer("state", '{"faults": {"files/Hotfix": "silent"}}')
isMainLoaded = false
ConstructManager.Instance._hotUpdateController:RestartGame()
run.Until("the payments", function() return CountConsumed() == 2 end)
run.Frames(5)
assert(not isMainLoaded, "the payments were confirmed too late, so nothing was tested")

run.WaitForHome()
assert(not Tessel.Vesmer.PayHelper.Instance:IsWaitingForStore(Purse), "the game still waits for a payment that is confirmed")
run.WaitForPanel("PanelRebuy")
run.Press("Collect")
run.CollectPrizes()
run.Seconds(2)
run.Expect(table.concat(heard, ", "), Purse .. " bought, " .. Pass .. " bought", "purchases that scripts have heard of")
run.Expect(Player().Gold - gold, run.QuantityInBonus(Shop.Product(Purse).BonusId), "gold from the purchase")
