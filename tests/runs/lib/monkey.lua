-- Presses, drags, holds and pinches at random, with the back key, pauses and a failing network between. Now and then a
-- sober player takes over: he moves the story on, and fails when nothing takes his input any more.
local run = require("tests.runs.lib.run")
local player = require("tests.runs.lib.player")

local monkey = {}

local random = math.random
local function OneOf(list) return list[random(#list)] end
local function Anywhere() return Vector2(random(0, Display.Width()), random(0, Display.Height())) end
local function Near(point, reach) return point + Vector2(random(-reach, reach), random(-reach, reach)) end
local function Middle() return Near(Vector2(Display.Width() / 2, Display.Height() / 2), Display.Height() // 3) end

local function AnyButton()
  local top = UIManager.Instance:Top()
  local buttons = (top and top.object or UIManager.Instance.ui.gameObject):AllBelow(Button)
  return #buttons > 0 and run.PointOf(OneOf(buttons)) or Anywhere()
end

local function TwoFingers(first, second, way)
  local starts = { first, second }
  for finger, start in ipairs(starts) do run.Finger("Press", start, finger) end
  for step = 1, 4 do
    for finger, start in ipairs(starts) do run.Finger("Move", start + way * (step * (finger == 1 and 1 or -1)), finger) end
  end
  for finger, start in ipairs(starts) do run.Finger("Release", start + way * (finger == 1 and 4 or -4), finger) end
end

local function Hold()
  local point = Middle()
  run.Finger("Press", point)
  run.Seconds(random() * 1.5)
  run.Finger("Release", point)
end

local function Swipe()
  local from = Middle()
  run.Drag(from, Near(from, 90), 2)
end

local function TapTwice()
  local point = random(2) == 1 and AnyButton() or Middle()
  for _, kind in ipairs({ "Press", "Release", "Press", "Release" }) do run.Finger(kind, point) end
end

-- Three presses in a second would end the program.
local lastBack = 0
local function Back()
  if Clock.Time() - lastBack < 1.1 then return end
  lastBack = Clock.Time()
  run.Back()
end

local function SpoilNetwork()
  local fault = OneOf({ "", "", "status=500", "cut=10", "wrong", "page", "slow=50", "silent" })
  GameSetting.Instance.IsNetworkAvailable = true
  TesselHttpManager.Instance:Post(IpConfig.CombineUrl("state", false), '{ "faults": { "": "' .. fault .. '" } }', function() end, {}, -1)
  GameSetting.Instance.IsNetworkAvailable = random(4) > 1
end

local function Sober()
  local acts = random(12)
  player.PlayUntil(function(acted) return acted >= acts end)
end

-- How often, and what.
local Deeds = {
  { 60, function() run.Tap(AnyButton()) end },
  { 30, function() run.Tap(Anywhere()) end },
  { 50, Swipe },
  { 15, function() run.Drag(Anywhere(), Anywhere(), random(12)) end },
  { 20, TapTwice },
  { 15, Hold },
  { 10, function() TwoFingers(Middle(), Middle(), Near(Vector2(0, 0), 40)) end },
  { 15, function() TwoFingers(AnyButton(), AnyButton(), Vector2(0, 0)) end },
  { 20, Back },
  { 25, function() run.Seconds(random()) end },
  { 4, function() player.StayAway(random(60)) end },
  { 1, function() player.StayAway(random(3) == 1 and 7200 or 600) end },
  { 3, SpoilNetwork },
  { 12, Sober },
}

-- Whatever he answers to the question whether to quit, the game goes on.
local function Stay()
  local open = UIManager.Open
  function UIManager.Instance:Open(name, data)
    if name == "PanelTips" and data.content == Translate("QuitConfirm") then data.onOk, data.onClose = nil, nil end
    return open(self, name, data)
  end
end

function monkey.Play(seed, frames)
  math.randomseed(seed)
  Random.Seed(seed)
  run.Quiet = true
  run.Scene("LoginScene")
  Stay()
  local bag = {}
  for _, deed in ipairs(Deeds) do
    for _ = 1, deed[1] do table.insert(bag, deed[2]) end
  end
  local played = 0
  while played < frames do
    local since = Clock.Frame()
    OneOf(bag)()
    played = played + math.min(Clock.Frame() - since, 600) -- more is a wait for the loading
  end
  Sober()
  print(("Seed %d: %d frames, level %d, and nothing found."):format(seed, played, Player().Info.Level))
end

return monkey
