-- The design data is read while the game goes on: ./play --scene Stage --run tests/runs/Sheets.lua
local sheets = ConfManager.Instance

local begun = Clock.Frame()
coroutine.yield(sheets:PreloadConfig())
local frames = Clock.Frame() - begun
assert(frames > 1, "the first frame waited for all sheets")
print("read while " .. frames .. " frames were drawn")

print("LifeMax: " .. sheets:LoadKeyValueInfoSheet():GetInt("LifeMax"))
print("Persian font: " .. sheets:LoadLanguageSheet():GetLanguageAssetsPath(LanguageCode.FA))

local help = sheets:LoadMatchDifficultControlConfigSheet():GetDifficultControlConfig(1, 9)
print(("after %d lost attempts and more, a player of type %d gets a piece in %d%% of the levels"):format(
  help.FailTime, help.PlayType, help.Probs[1]))

local pieces = 0
for name, target in pairs(GameTargetType) do
  if target >= 0 and target < GameTargetType.Count then
    assert(TargetToNodeTypeConfiguration.TargetToPicName(target) ~= "", name .. " has no row")
    if TargetToNodeTypeConfiguration.TargetToNodeType(target) ~= NodeType.None then pieces = pieces + 1 end
  end
end
print(pieces .. " targets of levels are pieces")
