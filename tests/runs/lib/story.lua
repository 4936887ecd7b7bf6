-- For scripts that play the story.
local run = require("tests.runs.lib.run")
local story = {}

function story.Quest(id) return ConfManager.Instance:LoadQuestBaseInfoSheet():GetQuestBaseInfoData(id) end

function story.Facility(id) return RegionManager.Instance:FindFacilityByGUID(id, true) end

-- The last that can be started, so that forks are not played in the order of the day.
function story.OpenQuest()
  local quests, last = QuestManager.Instance, nil
  for _, id in ipairs(quests.Data.QuestProcessing) do
    if not quests:IsMainTask(id) then last = id end
  end
  return last
end

-- Does what the quest's screenplay would: it makes what the quest brings, and has a style chosen.
function story.Skip(id, style)
  local sheets = ConfManager.Instance
  for _, operation in ipairs(sheets:LoadQuestOperationInfoSheet():GetQuestOperationInfoDataList(id .. "_OnQuestComplete") or {}) do
    if operation.MethodName == "SetFacilityVisible" and operation.PBools[1] then
      RegionManager.Instance:EnsureFacilityPrepared(operation.PStrings[1])
    elseif operation.MethodName == "SetFacilityNew" then
      local facility = story.Facility(operation.PStrings[1])
      if ConstructDataManager.Instance.RepairDataHolder:GetNormalSelectableDecStyles(facility.RepairID) then
        facility:BuyFacility(style or "1")
        ConstructDataManager.Instance.RepairDataHolder:SaveAll(false)
      end
    end
  end
  Player():AddStar(story.Quest(id).StarCount)
  QuestManager.Instance:FinishQuest(id)
end

-- Until that quest can be started.
function story.SkipTo(id)
  local quests = QuestManager.Instance
  while not quests.Data:IsOpen(id) do
    if quests:IsDayFinished() then Story.EndDay() else story.Skip(story.OpenQuest()) end
  end
end

-- The quest list, once it has shown what is new.
function story.List()
  run.Panel("PanelNewQuest")
  run.Frames(2)
  return run.Panel("PanelNewQuest")
end

return story
