-- An event ends while its panel is open, and the panel goes with it. What was paid there comes all the same.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
run.HavePacks()
run.Home()

local Parcels = "ACT_GIFT_NEWYEAR_2020"

-- Without an icon it is the panel that greets him.
local function Look(id, panel, icon)
  event.Reach(id, nil, true)
  if icon then
    event.EndGreetings()
    run.Press(icon)
  end
  local shown = run.Panel(panel)
  event.Wait(-5) -- a slow line corrects the clock late
  run.Seconds(2)
  assert(UIManager.Instance:Top() == shown, panel .. " goes too early")
  return shown
end

local function End(id, panel)
  event.Wait(ActivityManager.Instance:GetSecondsToClose(id) + 300)
  run.Gone(panel)
end

for _, row in ipairs({
  { "Act_MainThread", "PanelMainLineActivity", "Lanterns" },
  { "Act_FlowerDecoration", "Flower/CSPFlowerMain", "Flowers" },
  { Trip.Id, "PanelTripInvitation" },
  { "Act_Construct_LunarFestival_2020", "ConstructAct/LunarFestival/CSPConstructMain", "Courtyard" },
}) do
  Look(table.unpack(row))
  End(row[1], row[2])
  event.EndGreetings()
end

local panel, player = Look(Parcels, "PanelActivityGift", "parcels"), Player()
local gold, slow = player.Gold, Planned()
slow.frames = 900
ServiceDesk.Plan("Store", "Buy", slow)
run.Tap(run.PointOf(panel.parcels[GiftOnSaleManager.Instance:GetActivityGift(Parcels)[1]]:Get(Rectangle)))
End(Parcels, "PanelActivityGift")
assert(player.Gold == gold, "the store was too fast")
run.Collect()
assert(player.Gold > gold)
