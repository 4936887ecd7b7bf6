-- What the panels of the story share.
Story = {}

-- The record holds only today's pieces, so the sheet is asked: all that are filled and paid are found. A load on the finished
-- day fills the next one already, but keeps the mark of today's.
function Story.PiecesFound()
  local quests, found = QuestManager.Instance, 0
  for _, piece in ipairs(ConfManager.Instance:LoadPuzzlePieceInfoConfigSheet().DataArray) do
    local isFull = piece.PieceCollectScore <= quests.PieceCollectTotalScore
    local isPaid = piece.PieceCollectScore < quests.CurrentPieceScore or quests.Data.IsPiecePrizeUsed
    if isFull and isPaid or not quests:HasQuest() then found = piece.PieceIndex end
  end
  return found
end

-- On a copy of "Prefabs/UIItem/Photograph". Gives the gap of the newest piece.
function Story.ShowPhotograph(photo, found)
  local picture = photo:Object():Child("_Picture")
  -- Two pieces are a column. What lies under the gaps alone would shine through while the panel fades.
  for _, image in ipairs({ picture, picture:Child("_Family") }) do
    image:Get(Image):SetFillAmount(math.ceil(found / 2) * 2 / QuestManager.Instance.photoMemoryPieceNum)
  end
  for index = 1, QuestManager.Instance.photoMemoryPieceNum do picture:Child("Gap" .. index):SetActive(index > found) end
  return picture:Child("Gap" .. found)
end

-- Its prize waits in the list of quests. The last day has none.
function Story.IsDayOver() return QuestManager.Instance:IsDayFinished() and not QuestManager.Instance:IsLastDay() end

-- Pays the day's prize and begins the next day. Gives the data for the panel that shows the prize.
function Story.EndDay()
  local quests = QuestManager.Instance
  local day, gold = quests.CurrentQuestForDay.DayBaseInfo, Player().Gold
  Player():ReceiveBonus(day.BonusId, "", false)
  quests:FinishDay()
  -- A load on the finished day has moved the score on already, and FinishDay does so once more.
  local pieces = ConfManager.Instance:LoadPuzzlePieceInfoConfigSheet()
  quests.CurrentPieceScore = pieces:GetCurrentPieceCollectScore(quests.PieceCollectTotalScore, true)
  quests:CalculateCurrentPieceCollectProgress()
  return {
    BonusId = day.BonusId,
    IsDayFinish = true,
    GoldBeforeReward = gold,
    OnFinish = function() GameTutorialFinishDayPuzzleObtainedEvent.SendEvent(day.ChapterID .. "_" .. day.DayIndex) end,
  }
end
