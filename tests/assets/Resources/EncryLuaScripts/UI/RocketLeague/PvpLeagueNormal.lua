-- Panel with the ranking of the player's league group, best first. The player's row climbs from the place that it had
-- when the player last opened the panel.
local PvpLeagueNormal = Class(Panel)

-- The season and the player's score when the panel was last opened.
local seen = {}

local function League() return LeagueManager.Instance end
local function Ladder() return ConfManager.Instance:LoadLeagueStateInfoSheet() end

function PvpLeagueNormal:OnEnterStart()
  local ui = self.ui
  self.rows = {}
  self:ShowText(ui.Text_Title, "UI_League_Title")
  self:ShowText(ui.Button_Start, "UI_Common_START")
  self:Click(ui.Button_Start, self.Play)
  self:Listen("OnSecond", self.ShowTime)
  self:Listen("OnEvtLoadPvpItemSprite", self.ShowMemberPicture)
  self:ShowTime()
  self:ShowGroup()
end

-- Shows how long this season of the league still lasts. When the season is over, shows when the next one begins.
function PvpLeagueNormal:ShowTime()
  local league = League()
  if league then self:Show(self.ui.Text_Time, TimeUtilityLua.SecondsToTimeString(math.max(league.SecondsToClose, league.SecondsToOpen))) end
end

-- Sends the score if the server doesn't have it, or requests the group again if it may be outdated. The player's row
-- only climbs after the answer.
function PvpLeagueNormal:OnEnterComplete()
  local league, place = League(), self:OwnPlace()
  local function OnAnswer(code)
    if not self:IsOpen() or code ~= 0 then return end
    self:ShowGroup()
    self:AnimateRank()
  end
  local asks = league and (league:SendLocalCachedScore(OnAnswer) or league:FetchLeagueData(OnAnswer))
  if not asks then return self:AnimateRank() end
  if place then self:WithList(function(list) self:ScrollTo(list, place) end) end
end

function PvpLeagueNormal:ShowGroup()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows, self.group = {}, League() and League().CurrentLeague
  -- After a season's prizes were paid, the server's group already names the league of the next season, but still lists
  -- the members of the old season. So don't show these members.
  self.members = self.group and self.group.State ~= Protocol.ActivityState.REWARDED and self.group.Members or {}
  local roof = self.group and Ladder():GetLeagueStateInfoData(self.group.LeagueId)
  if roof then self:ShowText(self.ui.Text_Roof, roof.Name) end
  self:ShowText(self.ui.Text_Empty, "UI_League_Empty")
  self:SetShown(self.ui.Text_Empty, #self.members == 0)
  for place, member in ipairs(self.members) do table.insert(self.rows, self:MakeRow(place, member)) end
end

function PvpLeagueNormal:MakeRow(place, member)
  local row = GameAssetManager.LoadPrefab("Prefabs/UI/RocketLeague/Member"):Copy(self.ui.Transform_TransRows:Object())
  local root, isOwn = row:Child("Root"), member.UDID == Player().Info.UDID
  local name, profiles = root:Child("Name"):Get(RichText), Player().UserProfileManager
  self:Show(root:Child("Place"):GetTransform(), place)
  self:Show(root:Child("Score"):GetTransform(), member.Score)
  name:SetReadsTags(false)
  if isOwn then self:ShowText(name, "UI_League_You") else self:Show(name, member.Name) end
  if isOwn then root:Get(Image):SetTint(Colour(1, 0.9, 0.5, 1)) end
  root:Child("Slot/Face"):Get(Image):SetSprite(isOwn and profiles:GetProfileImage(profiles.CurrentUserProfile, false)
    or profiles:GetPvpRankProfile(member.AvatarUrl))
  return row
end

-- Shows a member's picture after it was downloaded.
function PvpLeagueNormal:ShowMemberPicture(data)
  for place, member in ipairs(self.members) do
    if member.AvatarUrl == data.AvatarUrl then self.rows[place]:Child("Root/Slot/Face"):Get(Image):SetSprite(data.AvaterSprite) end
  end
end

-- Returns the player's rank in the group, counted from 0, or nil if the player isn't in the group.
function PvpLeagueNormal:OwnPlace()
  for at, member in ipairs(self.members) do
    if member.UDID == Player().Info.UDID then return at - 1 end
  end
end

-- Returns the rank and the score that the player had when they last opened the panel. Stores the current score for the
-- next time.
function PvpLeagueNormal:UpdateSeenRank(place)
  local league, members, from = League(), self.members, place
  local score = seen.run == self.group.ActivitySn and seen.score or league and league.LastProgress or 0
  seen = { run = self.group.ActivitySn, score = members[place + 1].Score }
  for at = place + 2, #members do
    if members[at].Score > score then from = at - 1 end
  end
  return from, score
end

-- Calls f(list) in the next frame, because the rows have no positions before.
function PvpLeagueNormal:WithList(f)
  self.behaviour:StartRoutine(function()
    coroutine.yield()
    f(self.ui.Transform_TransList:Object():Get(ScrollAnimation))
  end)
end

-- Scrolls to the player's row. If it is in the upper half of the list, scrolls to the row above it, so that both are
-- visible.
function PvpLeagueNormal:ScrollTo(list, place)
  local isUpper = place > 0 and place <= #self.rows // 2
  list:ScrollToIndexWithAlignment(isUpper and place or place + 1)
end

function PvpLeagueNormal:AnimateRank()
  local place = self:OwnPlace()
  if not place then return end
  local from, score = self:UpdateSeenRank(place)
  self:WithList(function(list)
    if from == place then return self:ScrollTo(list, place) end
    local function ShowPlaceNumber(row, at) self:Show(row:Object():Child("Root/Place"):GetTransform(), at + 1) end
    list:RegeisterFun(ShowPlaceNumber)
    list:DoMoveAniamtion(from, place, score, self.members[place + 1].Score)
    local climber = list:Object():Child(list:Object():ChildCount() - 1) -- animated copy of the player's row
    ShowPlaceNumber(climber:GetTransform(), from)
    self:Show(climber:Child("Root/Score"):GetTransform(), score)
  end)
end

function PvpLeagueNormal:Play()
  self:Close()
  ActivityUtil.TryOpenStartLevel()
end

return PvpLeagueNormal
