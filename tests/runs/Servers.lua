-- Asks the sample server for its clock and its advice on the version, and plays effects from the pools.
local function WaitUntil(done, what)
  local limit = Clock.Real() + 20
  while not done() do
    assert(Clock.Real() < limit, what .. " does not come")
    coroutine.yield()
  end
end

if NetworkUtility.IsConnectInternet() then
  local clock = UnbiasedTime.Instance
  clock.OffsetNetTimeWithSysTime = -1000
  clock:GetServerUTCTime()
  WaitUntil(function() return clock.OffsetNetTimeWithSysTime ~= -1000 end, "the server's time")
end
print("game time", TimeUtility.TimeStampToStr_Date(TimeUtility.GetTimeStamp()))

local advice
FetchVersionHelper.Instance:FetchGameVersion(function(suggestion) advice = FetchVersionHelper.NameOf(suggestion) end)
WaitUntil(function() return advice end, "the advice")
print("version", advice, FetchVersionHelper.Instance.LatestGameVersion)
print("device", ZELQualityGetting.Instance.CurrentQuality)

GameSetting.Instance:StartRoutine(PoolManager.LoadUnImportantPoolInternal({ { poolName = "Sparkles" }, { poolName = "Celebration" } }, 0))
for _, name in ipairs { "Pop", "Confetti" } do
  local effect = PoolManager.Spawn(name, Vector3(0, 0, 0))
  coroutine.yield(Seconds(0.2))
  print(effect:Name(), "returned", PoolManager.Despawn(effect))
end
