-- What the panels of account and friends share.
Friends = {}

local BonusId = 372001

function Friends.Service() return FacebookManager.Instance end

function Friends.IsBound() return Player():HasBindFacebook() end

-- Once ever, for whoever connects the first time. It is due until he can see it, in the save that he goes on with: when the
-- account has brought another one, the home is built anew before. The home asks whenever he is at rest. Gives whether he gets
-- it now.
function Friends.Thank()
  local player, saves, service = Player(), GameDataManager.Instance, Friends.Service()
  if not service.IsBonusDue or not saves:IsSettled() or saves:WasOverwritten() then return false end
  service.IsBonusDue, service.RewardId = false, player.Info.LoginId
  CommonFunctions.GivePrize(BonusId, "", { TitleId = "UI_Friends_Thanks" }) -- which also reports what it holds
  SensorsAnalysisManager.Instance:RewardGet(SensorsConstant.RewardType.res_facebookreward, BonusId)
  saves:SendUserData() -- the next phone must not get it again
  return true
end

-- Whether there is a place for a life that a friend has sent.
function Friends.HasRoom() return not Player():IsLifeFull() and not Player():IsInfiniteLifePeriod() end

function Friends.Has(list, id)
  for _, one in ipairs(list) do
    if one == id then return true end
  end
end

-- As long as the server does not tell who plays, everybody may.
function Friends.Plays(friend) return friend.FriendLevel > 0 or not friend.IsLevelKnown end

-- Asks for a life, and can still be given one today.
function Friends.Asks(id)
  local service = Friends.Service()
  local friend = service:GetInfoByFacebookId(id)
  return friend and Friends.Plays(friend) and Friends.Has(service:GetFriendsRequestList(true), id) and Friends.Has(service:GetFbFriendsListCanSendLife(), id)
end

-- Whether one of them waits for something that he can do now.
function Friends.AwaitHim()
  if not Friends.IsBound() then return false end
  local service = Friends.Service()
  local isSent = #service:GetFriendsgiveList(true) > 0
    or #service:GetFriendsgiveList(false) > 0 and not service.IsSignInGood -- he learns there from whom
  if isSent and Friends.HasRoom() then return true end
  for _, id in ipairs(service:GetFriendsRequestList(true)) do
    if Friends.Asks(id) then return true end
  end
  return false
end

local asked = 0

-- f hears the end, with whether it worked. The service may take so long that he plays a level meanwhile, or watches a scene:
-- nothing of this covers them. Who presses again, for it has left him waiting, is told only how that ends.
local function Go(operation, onSuccess, f)
  asked = asked + 1
  local own, account, waits = asked, SocialAccountManager.Instance.FacebookAccount, UIManager.Instance:Waits()
  account[operation](account, function(success)
    local why = not success and account.WhyNot or ""
    local function TellWhy()
      if own == asked then CommonFunctions.ShowTip(why, "sad") end
    end
    if why ~= "" and waits() then TellWhy()
    elseif why ~= "" then PlayerTurn.WhenAtHome(TellWhy)
    elseif success and waits() then Guarded(onSuccess) end
    f(success)
  end)
end

-- Also for who is in his account, and whom the service wants to ask anew.
function Friends.SignIn(f) Go("Login", Friends.Thank, f) end

-- Signs a guest in, and out whoever is in his account.
function Friends.Switch(f)
  if Friends.IsBound() then Go("Logout", function() end, f) else Friends.SignIn(f) end
end

-- Gives what hears whether the service has done something for him. He is told of a failure if he still looks at the panel; who
-- has closed the service's window himself knows it.
function Friends.TellFailure(panel, onSuccess)
  return function(success)
    if success and onSuccess then onSuccess() end
    if success or Friends.Service().WasCancelled or not panel:IsOpen() then return end
    CommonFunctions.ShowTip("UI_TryAgainTip", "sad")
  end
end

local function Whole(picture)
  return Sprite.Create(picture, Rect(0, 0, picture:Width(), picture:Height()), Vector2(0.5, 0.5))
end

-- Some names have no letter that can be drawn.
function Friends.ShowName(panel, label, friend)
  label:SetReadsTags(false)
  panel:Show(label, friend.FriendName)
  if label:Preferred(0) <= 0 then panel:Say(label, "UI_Friends_Nameless") end
end

-- A friend without a picture has the cat's.
function Friends.ShowFace(face, friend)
  local picture = friend.FriendPicture
  face:SetSprite(picture and Whole(picture) or Player().UserProfileManager:GetProfileFrontImage(70001))
end

return Friends
