-- The neighbours on one roof, best first. The player's row climbs from where he stood when he last looked.
local PvpLeagueNormal = Class(Panel)

local seen = {} -- the run that he last saw here, and his score then

local function League() return LeagueManager.Instance end
local function Ladder() return ConfManager.Instance:LoadLeagueStateInfoSheet() end

function PvpLeagueNormal:OnEnterStart()
  local ui = self.ui
  self.rows = {}
  self:Say(ui.Text_Title, "UI_League_Title")
  self:Say(ui.Button_Start, "UI_Common_START")
  self:Click(ui.Button_Close, self.Close)
  self:Click(ui.Button_Start, self.Play)
  self:Listen("OnSecond", self.ShowTime)
  self:Listen("OnEvtLoadPvpItemSprite", self.ShowFace)
  self:ShowTime()
  self:ShowGroup()
end

-- Of this week, then until the next one.
function PvpLeagueNormal:ShowTime()
  local league = League()
  if league then self:Show(self.ui.Text_Time, TimeUtilityLua.SecondsToTimeString(math.max(league.SecondsToClose, league.SecondsToOpen))) end
end

-- The server may have missed a score, or have news.
function PvpLeagueNormal:OnEnterComplete()
  local function OnAnswer()
    if IsNull(self.object) then return end
    self:ShowGroup()
    self:Climb()
  end
  if not League() or League():SendLocalCachedScore(OnAnswer) or League():FetchLeagueData(OnAnswer) then return end
  self:Climb()
end

function PvpLeagueNormal:ShowGroup()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows, self.group = {}, League() and League().CurrentLeague
  local members = self.group and self.group.Members or {}
  local roof = self.group and Ladder():GetLeagueStateInfoData(self.group.LeagueId)
  if roof then self:Say(self.ui.Text_Roof, roof.Name) end
  self:Say(self.ui.Text_Empty, "UI_League_Empty")
  self:SetShown(self.ui.Text_Empty, #members == 0)
  for place, member in ipairs(members) do table.insert(self.rows, self:MakeRow(place, member)) end
end

function PvpLeagueNormal:MakeRow(place, member)
  local row = GameAssetManager.LoadPrefab("Prefabs/UI/RocketLeague/Member"):Copy(self.ui.Transform_TransRows:Object())
  local root, isOwn = row:Child("Root"), member.UDID == Player().Info.UDID
  local name, profiles = root:Child("Name"):Get(RichText), Player().UserProfileManager
  self:Show(root:Child("Place"):Place(), place)
  self:Show(root:Child("Score"):Place(), member.Score)
  name:SetReadsTags(false)
  if isOwn then self:Say(name, "UI_League_You") else self:Show(name, member.Name) end
  if isOwn then root:Get(Image):SetTint(Colour(1, 0.9, 0.5, 1)) end
  root:Child("Slot/Face"):Get(Image):SetSprite(isOwn and profiles:GetProfileImage(profiles.CurrentUserProfile, false)
    or profiles:GetPvpRankProfile(member.AvatarUrl))
  return row
end

-- It comes late, from another's server.
function PvpLeagueNormal:ShowFace(data)
  for place, member in ipairs(self.group and self.group.Members or {}) do
    if member.AvatarUrl == data.AvatarUrl then self.rows[place]:Child("Root/Slot/Face"):Get(Image):SetSprite(data.AvaterSprite) end
  end
end

-- From place and to place, counted from 0, and both scores; none while he is not in the group.
function PvpLeagueNormal:Way()
  local members, now, to = self.group.Members, nil, nil
  for place, member in ipairs(members) do
    if member.UDID == Player().Info.UDID then now, to = member.Score, place - 1 end
  end
  if not to then return end
  local before = seen.run == self.group.ActivitySn and seen.score or League().LastProgress
  seen = { run = self.group.ActivitySn, score = now }
  local from = to
  for place = to + 2, #members do
    if members[place].Score > before then from = place - 1 end
  end
  return from, to, before, now
end

function PvpLeagueNormal:Climb()
  if not self.group then return end
  local from, to, before, now = self:Way()
  if not to then return end
  local list = self.ui.Transform_TransList:Object():Get(ScrollAnimation)
  self.behaviour:StartRoutine(function()
    coroutine.yield() -- the rows have their places
    if from == to then return list:ScrollToIndexWithAlignment(to > 0 and to <= #self.rows // 2 and to or to + 1) end -- he sees who is ahead
    list:RegeisterFun(function(row, place) self:Show(row:Object():Child("Root/Place"):Place(), place + 1) end)
    list:DoMoveAniamtion(from, to, before, now)
  end)
end

function PvpLeagueNormal:Play()
  self:Close()
  ActivityUtil.TryOpenStartLevel()
end

return PvpLeagueNormal
