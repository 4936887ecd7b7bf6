-- Opens before a level, and before another try. Shows the goals, and lets the player choose boosters.
local Goals = require("UI.Level.Goals")
local Stock = require("UI.Level.Stock")

local StartLevel = Class(Panel)
StartLevel:SetBarVisibility("In")
StartLevel.EnterSeconds = 0.1 -- short, because players know where the boosters are

local losses -- counts the lost levels, so that each loss gets a different text

local Boosters = {}
for slot, id in ipairs(PuzzleBoostManager.BoostIds) do
  Boosters[slot] = { id = id, offer = "Helper_" .. slot }
end

local function TargetsOf(entry)
  local targets = {}
  for _, target in ipairs(entry.LevelAsset and entry.LevelAsset:GetTargets() or {}) do
    if target.Type ~= GameTargetType.DropOut then
      table.insert(targets, { Sprite = UIUtilityManager.GetTargetSprite(target.Type), Count = target.Count })
    end
  end
  return targets
end

-- Returns the slot of the booster to recommend, or nil. BoostTipsManager returns an index in the list of unlocked boosters
-- that the player owns, or, if there are none, in the list of all unlocked ones.
local function SuggestedBoosterSlot()
  local tips = BoostTipsManager.Instance
  if not tips:CanShowTips() then return end
  local wanted, unlocked, owned = GameLevelManager.Instance:GetLevelBoostTipsItemId(), {}, {}
  local place = tips:GetRandomEnabledBoost()
  for slot, booster in ipairs(Boosters) do
    if not Stock.IsLocked(booster) then
      if booster.id == wanted then return slot end
      table.insert(unlocked, slot)
      if Stock.Count(booster) > 0 then table.insert(owned, slot) end
    end
  end
  return (#owned > 0 and owned or unlocked)[place]
end

-- Returns true if the player gets tokens for a win: in normal levels, while the courtyard event is open.
local function GivesTokensForWin(data)
  local event = ActivityManager.Instance:GetActivity(ConstructActivityConfiger.GetActId())
  return event and event.ConstructOpen and ActivityUtil.IsLevelFromMainline(data.FromActivity or "")
end

function StartLevel:Source() return LevelSource.Of(self.data.FromActivity) end

function StartLevel:AddEventSkin()
  local skin = self:Source():GetStartLevelExtraSkin()
  if skin ~= "" then GameAssetManager.LoadPrefab("Prefabs/UI/" .. skin):Copy(self.object:Child("Frame")):SetIndex(0) end
end

function StartLevel:NextLossTextId()
  losses = (losses or Player().Info.TotalLoginDays) + 1
  return TextVariantId(self:Source():GetLifeLossTexts().Lost, losses)
end

function StartLevel:OnEnterStart()
  local ui, data = self.ui, self.data
  self:AddEventSkin()
  local level = data.InExtraLevel and data.ExtraLevel or GameLevelManager.CurrentLevel
  local entry = GameLevelManager.Instance:LoadLevel(level)
  self:Show(ui.Text_Title, Levels.TitleOf((data.SpecialTitle or "") ~= "" and data.SpecialTitle or level))
  self:ShowText(ui.Text_Goal, data.IsCostLife and self:NextLossTextId() or "UI_Level_Goal")
  self:ShowText(ui.Text_Boosters, Stock.IsLocked(Boosters[1]) and "UI_Level_BoostersLocked" or "UI_Level_Boosters", Stock.RequiredLevel(Boosters[1]))
  self:ShowText(ui.Button_Start, data.IsRetry and "UI_Level_Again" or "UI_Common_START")
  self:ShowText(ui.Image_Hard, "UI_Level_Hard")
  self:SetShown(ui.Image_Hard, entry.HardLevel > 0)
  self:SetShown(ui.Image_Tokens, GivesTokensForWin(data))
  Goals.ShowInRow(self, ui.Transform_TransGoals, TargetsOf(entry))
  self:Click(ui.Button_Start, self.Play)
  self:ShowBoosters()
  self:OfferMovesForVideo()

  self.widgets = ui.Transform_TransWidgets:Object():Get(StartLevelComponentHost)
  self.widgets:InitComponents(self, data.FromScene or "", data.FromActivity or "")
  self.widgets:OnComponentHostEnterStart()
end

-- Sends the event GameStart, which starts the tutorials for boosters.
function StartLevel:OnEnterComplete()
  if not (self.data.IsRetry or self.data.InExtraLevel) then TutorialAction.SendTutorialEvent(TutorialEventEnum.GameStart) end
end

function StartLevel:ShowBoosters()
  self.chosen = {}
  for slot, booster in ipairs(Boosters) do
    local button = self.ui["Button_Booster" .. slot]
    local function Show() Stock.Show(self, button, booster, self.chosen[slot]) end
    local function ToggleBooster()
      self.chosen[slot] = not self.chosen[slot]
      Show()
    end
    Show()
    self:Listen("OnMainInfoChanged", Show)
    self:ClickDebounced(button, function()
      if self.chosen[slot] or Stock.EnsureAvailable(button, booster, ToggleBooster) then ToggleBooster() end
    end)
  end
  local suggested = SuggestedBoosterSlot()
  if not suggested then return end
  PuzzleGameStatistics.SetTipBoostId(Boosters[suggested].id)
  self:ShowText(self.ui.Text_Boosters, "UI_Level_BoosterTip")
  local button = self.ui["Button_Booster" .. suggested]:Object()
  tweens.ScaleTo(button:Child("_Icon"), 1.25, 0.45):Repeated(-1, true)
end

function StartLevel:ChosenBoostFlags()
  local boosts = 0
  for slot, bit in ipairs(PuzzleBoostManager.sBoostValues) do boosts = boosts + (self.chosen[slot] and bit or 0) end
  return boosts
end

-- Returns true, and closes the panel, if the level's live event has ended since the panel opened.
function StartLevel:CloseIfEventEnded()
  self.isLate = not self:Source():CanStartLevel()
  if self.isLate then self:Close() end
  return self.isLate
end

function StartLevel:Play()
  if self:CloseIfEventEnded() then return end
  self.plays = true
  Levels.Enter(self.data, self:ChosenBoostFlags())
  self:Close()
end

-- Offers extra moves for a video.
function StartLevel:OfferMovesForVideo()
  local bonus = UpltvFunctions.PickRandomBonus(Tessel.Advertisement.ADSystemManager.Instance.StartLevelAdRewardGroupID)
  local moves = UpltvFunctions.MovesIn(bonus)
  -- Pass this bonus on. Otherwise "PanelFreeMoves" would choose another random bonus.
  self.data.BonusId = bonus and tostring(bonus)
  UpltvFunctions.Offer(self, self.ui.Button_Video, "FreeMoves", Translate("UI_Level_Plus", moves), function() self:PlayWithExtraMoves(moves) end,
    function() return moves > 0 end)
end

-- Opens the panel that shows the moves from the video. That panel starts the level.
function StartLevel:PlayWithExtraMoves(moves)
  if not self:IsOpen() or self:CloseIfEventEnded() then return UpltvFunctions.AddExtraMovesForNextLevel(moves) end
  self.plays = true
  ConstructManager.Instance.PuzzleResult:ClearUseItem()
  PuzzleBoostManager.sBoost = self:ChosenBoostFlags()
  local kept = PuzzleBoostManager.sPlusMoveStep
  UIManager.Instance:Open("PanelFreeMoves", self.data) -- replaces the stored extra moves by the moves for this video
  UpltvFunctions.AddExtraMovesForNextLevel(kept)
  self:Close()
end

function StartLevel:OnExitStart()
  self.widgets:CloseComponents()
  self.OpensNext = self.data.IsRetry -- the curtain follows
end

-- Does nothing if the player has started the level. Otherwise calls onFinish. If the panel offered to retry a lost
-- level, leaves that level first.
function StartLevel:OnExitComplete()
  if self.plays then return end
  local function LeaveRetriedLevelAndAnswer()
    if self.data.IsRetry then Levels.Leave() end
    self:Answer("onFinish")
  end
  if self.isLate then self:Source():ShowLevelsClosed(LeaveRetriedLevelAndAnswer) else LeaveRetriedLevelAndAnswer() end
end

return StartLevel
