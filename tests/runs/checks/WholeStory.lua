-- After every quest, the home that is loaded from the save must look the same as the home that was played, and
-- reloading it must not change the save. At the end, every facility must be repaired.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.InstallPacks()
run.WaitForHome()
local quests = QuestManager.Instance

local function JoinSorted(list)
  local copy = {}
  for _, each in ipairs(list) do table.insert(copy, each) end
  table.sort(copy)
  return table.concat(copy, " ")
end

local function State()
  local looks = {}
  for _, facility in ipairs(RegionManager.Instance:AllFacilities()) do
    if facility.IsVisible then table.insert(looks, facility.FacilityFullGUID .. "=" .. facility.CurrentSelect) end
  end
  for _, region in ipairs(RegionManager.Instance.RegionList) do
    if region.IsUnlocked then table.insert(looks, region.GUID) end
  end
  return table.concat({ JoinSorted(looks), JoinSorted(quests.Data.QuestFinished), JoinSorted(quests.Data.QuestProcessing), Player().Star,
    quests.PieceCollectTotalScore }, "\n")
end

local function ExpectOnlyShownFacilitiesBlock(after)
  for _, region in ipairs(RegionManager.Instance.RegionList) do
    for _, blocker in ipairs(region:Object():FindAllInTree(NavBlocker, In.WholeTree)) do
      local id = region.GUID .. ":" .. blocker:Object():Name()
      local facility = story.Facility(id)
      local stands = facility ~= nil and facility.IsVisible
      assert(blocker:Object():Active() == stands, ("after %s %s %s the way"):format(after, id, stands and "does not block" or "still blocks"))
    end
  end
end

local function Compare(after)
  local played = State()
  ExpectOnlyShownFacilitiesBlock(after)
  ConstructManager.Instance:ForceReload()
  run.Frames(1)
  ExpectOnlyShownFacilitiesBlock(after .. " and a reload")
  assert(State() == played, ("after %s\nplayed: %s\nloaded: %s"):format(after, played, State()))
end

local count, stars = 0, 0
while quests:HasQuest() do
  local id = story.FindStartableQuest()
  if id then
    count, stars = count + 1, stars + story.Quest(id).StarCount
    assert(GameAssetManager.LoadSprite(story.Quest(id).Icon), id .. " has no icon")
    story.SkipQuest(id, tostring(count % 3 + 1))
  else
    Story.GrantPrizeAndStartNextDay()
  end
  Compare(id or "the end of a day")
end
local cost, sheets = 0, ConfManager.Instance
for _, quest in ipairs(sheets:LoadQuestBaseInfoSheet().DataArray) do cost = cost + quest.StarCount end
assert(stars == cost, ("the quests cost %d stars, and %d were spent"):format(cost, stars))
local pieces, found = #sheets:LoadPuzzlePieceInfoConfigSheet().DataArray, Story.FoundPieceCount()
assert(found == pieces, ("%d of %d pieces of the photograph were found"):format(found, pieces))
local OfAnEvent = "^Lobby:lantern%d$"
for _, facility in ipairs(RegionManager.Instance:AllFacilities()) do
  local isLeft = facility.IsVisible and facility:IsRepairable() and facility:IsTrash()
  assert(not isLeft or facility.FacilityFullGUID:find(OfAnEvent), "no quest repairs " .. facility.FacilityFullGUID)
end
run.Shot("TheEnd")
run.Press("Quests")
assert(story.WaitForQuestList().ui.Text_AllDone:Object():Active(), "the list does not say that all quests are done")
run.Shot("AllDone")
