-- Shows the player's friends and their levels. Friends can send each other one life a day, and ask for one.
local Counters = require("UI.Home.Counters")

local PanelFriends = Class(Panel)
PanelFriends:SetBarVisibility("In", "Out", "Out", "Out")

local Colours = { Collect = "ButtonGreen", Give = "ButtonTeal", Ask = "ButtonOrange" }

-- Presses that wait for the server. The first one is being processed. Closing the panel doesn't cancel them, and they are
-- still shown when it opens again.
local taps = {}
local shown -- the panel that was opened last

local function Service() return FacebookManager.Instance end

function PanelFriends:OnEnterStart()
  local ui = self.ui
  self.deeds = {} -- by the friend's id: { button, action }; action is what the button does now
  shown = self
  self:ShowText(ui.Text_Title, "UI_Friends_Title")
  self:ShowText(ui.Button_Invite, "UI_Friends_Invite")
  self:ClickDebounced(ui.Button_Invite, function() Service():FbAppRequest(Friends.MakeResultHandler(self)) end)
  self:ShowText(ui.Button_SignIn, "UI_Friends_SignIn")
  self:Click(ui.Button_SignIn, self.SignIn)
  self:Listen("evtOnSwitchFacebookLifeButton", self.Refresh)
  -- Shows each picture as soon as it is loaded, and notices when the player gets a life back.
  self:Listen("OnSecond", function()
    if self.loads or self.canReceiveLife ~= Friends.CanReceiveLife() then self:Refresh() end
  end)
  self:Load()
end

function PanelFriends:SignIn()
  if self.waits then return end
  self.waits = true
  self:Refresh()
  Friends.SignIn(function()
    self.waits = false
    if self:IsOpen() then self:Load() end
  end)
end

-- Loads the friends with their current levels and lives.
function PanelFriends:Load()
  self.loads = Friends.IsBound()
  self:Refresh()
  if not self.loads then return end
  Service():LoadFriendsSendAndRequestData()
  Service():GetFbFriends(function()
    self.loads = false
    self:Refresh()
  end)
end

function PanelFriends:EmptyListTextId()
  if self.waits or self.loads then return "UI_Friends_Wait" end
  if not Friends.IsBound() then return "UI_Friends_Why" end
  if Service().HasLoadedFriends then return "UI_Friends_None" end
  if not Service().IsSignInValid then return "UI_Friends_Expired" end
  return NetworkUtility.IsConnectInternet() and "UI_TryAgainTip" or "UI_Friends_Unread"
end

-- Returns what the player can do for a friend: "Collect", "Give", "Ask" or nil. Collecting and giving come before asking,
-- unless the player came here for lives. If the player's lives are full, they can't collect, but still send a life back.
function PanelFriends:ActionFor(friend)
  local id, plays = friend.FriendId, Friends.Plays(friend) and (friend.FriendLevel > 0 or not self.loads)
  local hasSent = Friends.IsInList(Service():GetFriendsgiveList(true), id)
  if hasSent and Friends.CanReceiveLife() then return "Collect" end
  if plays and Friends.CanGrantLifeRequest(id) then return "Give" end
  local canAsk = plays and not Player():IsLifeFull() and Friends.IsInList(Service():GetFbFriendsListCanAskLife(), id)
  if canAsk and self.data.needsLives then return "Ask" end
  if plays and Friends.IsInList(Service():GetFbFriendsListCanSendLife(), id) then return "Give" end
  if hasSent then return "Collect" end
  if canAsk then return "Ask" end
end

function PanelFriends:Refresh()
  if not self:IsOpen() then return end
  local ui, isBound = self.ui, Friends.IsBound()
  local isIn = isBound and Service().IsSignInValid
  self.canReceiveLife = Friends.CanReceiveLife()
  self:SetShown(ui.Button_Invite, isIn)
  self:SetShown(ui.Button_SignIn, not isIn)
  self:Paint(ui.Button_SignIn, self.waits and "ButtonOff" or "ButtonGreen")
  local friends = isBound and Service():GetDictFBFriendInfos() or {}
  self:ShowText(ui.Text_Empty, self:EmptyListTextId())
  self:SetShown(ui.Text_Empty, #friends == 0)
  local ids = {}
  for id in pairs(friends) do table.insert(ids, id) end
  local rows = self:UpdateRows(ui.Transform_TransRows, "Prefabs/UIItem/FriendRow", ids, self.SetUpRow)
  for at, id in ipairs(ids) do self:ShowFriend(rows[at], friends[id]) end
end

function PanelFriends:SetUpRow(row, id)
  local deed = { button = row:Child("Do") }
  self.deeds[id] = deed
  self:ClickDebounced(deed.button:Get(Button), function()
    if self:HasQueuedTap(id) then return end
    table.insert(taps, { id = id, action = deed.action, deed = deed })
    if #taps == 1 then self:ProcessTaps() else self:Refresh() end
  end)
end

function PanelFriends:ShowFriend(row, friend)
  Friends.ShowFace(row:Child("Slot/Face"):Get(Image), friend)
  Friends.ShowName(self, row:Child("Name"):Get(RichText), friend)
  local action, deed = self:ActionFor(friend), self.deeds[friend.FriendId]
  local level, asks = row:Child("Level"):GetTransform(), action == "Give" and Friends.CanGrantLifeRequest(friend.FriendId)
  if friend.FriendLevel > 0 then self:ShowText(level, asks and "UI_Friends_Asks" or "UI_Common_Level", Levels.ShownNumber(friend.FriendLevel))
  elseif friend.IsLevelKnown then self:ShowText(level, "UI_Friends_NotYet")
  elseif self.loads then self:ShowText(level, "UI_Friends_Wait")
  else self:Show(level, "") end
  local button = deed.button
  deed.action = action
  button:SetActive(action ~= nil)
  if not action then return end
  button:SetName(action .. friend.FriendId)
  self:ShowText(button:GetTransform(), "UI_Friends_" .. action)
  self:Paint(button:GetTransform(), self:HasQueuedTap(friend.FriendId) and "ButtonOff" or Colours[action])
end

function PanelFriends:HasQueuedTap(id)
  for _, tap in ipairs(taps) do
    if tap.id == id then return true end
  end
  return false
end

-- Processes the presses one after another, because each answer changes what is still possible.
function PanelFriends:ProcessTaps()
  while taps[1] do
    local tap = taps[1]
    if tap.deed.action == tap.action and self[tap.action](self, tap.id) then break end
    table.remove(taps, 1)
  end
  self:Refresh()
end

function PanelFriends:Do(operation, id, onSuccess)
  local account = Player().Info.LoginId
  Service()[operation](Service(), { id }, function(success)
    local tap = table.remove(taps, 1)
    if success and onSuccess then onSuccess() end
    shown:Refresh()
    -- If the button's action has changed, another device of the player has already done the same. So show no error.
    if not success and tap.deed.action == tap.action then
      taps = {}
      -- Show no error if the player has changed the account since the press.
      if Player().Info.LoginId == account then shown:Tip("UI_TryAgainTip") end
    end
    shown:ProcessTaps()
  end)
  return true
end

-- Shows a message only if the panel is still open. The player may be in a level by now.
function PanelFriends:Tip(...)
  if self:IsOpen() then CommonFunctions.ShowTip(...) end
end

function PanelFriends:Give(id) return self:Do("GiveFriendsLife", id) end
function PanelFriends:Ask(id) return self:Do("AskFriendsForLife", id) end

-- Takes the friend's life only if the player has room for it. Otherwise it stays available.
function PanelFriends:Collect(id)
  if not Friends.CanReceiveLife() then
    self:Tip("UI_Friends_Full", "happy")
    return false
  end
  return self:Do("AcceptFriendsLife", id, function()
    Player():AddLife(1, "ReceiveFriendsLife") -- the cause's name in the analytics reports
    Player():SaveData()
    Player():BroadcastMainInfoChange()
    Counters.ShowArrival(Tessel.Construct.UserInfoManager.ItemLife, 0)
  end)
end

return PanelFriends
