-- The end of a day, on the list of quests: the rooms of the next one, which may not be on the phone yet, and then the prize.
local NewRegion = require("UI.Home.NewRegion")

local DayEnd = {}

local function HaveRoomsCome()
  local packs = SplitPackManager.Instance
  return packs:HasComeInBackground(packs:FindMissingBundles())
end

-- Rooms that are on their way are not asked for again. He can play until they are there.
local function TellOfRooms(list)
  local packs = SplitPackManager.Instance
  list.asksForRooms = not packs:IsComingInBackground(packs:FindMissingBundles())
  list:Say(list.ui.Text_AllDone, list.asksForRooms and "UI_splitpack_ask" or "UI_splitpack_coming")
  list:Say(list.ui.Button_Play, list.asksForRooms and "UI_splitpack_download" or "UI_Quest_Play")
end

-- He still looks at the list when the rest has come in the background. What fails then is his to try again.
local function AwaitRooms(list)
  repeat
    coroutine.yield(Seconds(1))
    local looksOn = UIManager.Instance:Top() == list and UIManager.CanClickStatic()
    if looksOn then TellOfRooms(list) end
  until looksOn and HaveRoomsCome()
  DayEnd.Begin(list)
end

local function PayPrize(list)
  local prize
  local function OpenList() UIManager.Instance:Open("PanelNewQuest") end
  local opensRegion = NewRegion.OpenedBy(function() prize = Story.EndDay() end)
  prize.OnTotalFinish = opensRegion and function() NewRegion.Show(OpenList) end or OpenList
  list.afterwards = function() UIManager.Instance:Open("PanelDayOverBonus2", prize) end
  list:Close()
end

-- Only a program's first load fetches packs by itself. Who has not asked for it is asked first, unless nothing is left to
-- fetch. Who has said "later", or was cut off, reads what the empty list waits for.
function DayEnd.Begin(list, isWanted)
  local sheets = ConfManager.Instance
  local tomorrow = sheets:LoadDayBaseInfoSheet().DataArray[QuestManager.Instance.CurrentQuestDayIndex + 2]
  local pack = sheets:LoadChapterBaseInfoSheet():GetChapterBaseInfoData(tomorrow.ChapterID).PackName
  if pack == "" or SplitPackManager.Instance:CanServe(pack) then return PayPrize(list) end
  ConstructManager.Instance:GetSplitPackController():StartDownloadInGame(isWanted or HaveRoomsCome(), function(areThere)
    if not list:IsOpen() then return end
    if areThere then return PayPrize(list) end
    list:ShowFrame(true)
    list:LetChoose(true)
    TellOfRooms(list)
    for _, control in ipairs({ list.ui.Text_AllDone, list.ui.Button_Play }) do list:SetShown(control, true) end
    list.awaitsRooms = list.awaitsRooms or list.behaviour:StartRoutine(function() AwaitRooms(list) end)
  end)
end

return DayEnd
