"""Friends' levels and lives, and rewards for sharing. The data of each social id is in the state under "friends"."""
import messages
import world
from operations import operation as any_operation


def operation(path, question, reply):
    """Registers an answer that only the player who owns the account can get."""
    def add(function):
        @any_operation(path, question, reply)
        def serve(asked, told):
            if world.state["logins"].get(asked.fbId) != asked.RequestHeader.UDID:
                return messages.LOGIN_NOT_MATCH
            return function(asked, told)

        return serve

    return add


def _list(social_id, name):
    return world.state["friends"].setdefault(social_id, {}).setdefault(name, [])


def _add(to, one):
    if one not in to:
        to.append(one)


def _drop(of, gone):
    of[:] = [one for one in of if one not in gone]


def _tell_levels(social_ids, told):
    for social_id in social_ids:
        player = world.state["players"].get(world.state["logins"].get(social_id), {})
        told.UserFriendLevelInfos.add(fbId=social_id, Level=player.get("record", {}).get("UData", {}).get("Level", 0))


@operation("getFriendsLevel", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def levels(asked, told):
    _tell_levels([one for one in asked.fbIds if one in world.state["logins"]], told)


@operation("getFriendsgiveList", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def givers(asked, told):
    _tell_levels(_list(asked.fbId, "lives_from"), told)


@operation("getFriendsRequestList", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def askers(asked, told):
    _tell_levels(_list(asked.fbId, "asked_by"), told)


@operation("giveFriendsLife", "UserFriendsRequest", "CommonFriendsResponse")
def give(asked, told):
    for friend in asked.fbIds:
        _add(_list(friend, "lives_from"), asked.fbId)
    _drop(_list(asked.fbId, "asked_by"), asked.fbIds)


@operation("askFriendsForLife", "UserFriendsRequest", "CommonFriendsResponse")
def ask(asked, told):
    for friend in asked.fbIds:
        _add(_list(friend, "asked_by"), asked.fbId)


@operation("acceptFriendsLife", "UserFriendsRequest", "CommonFriendsResponse")
def accept(asked, told):
    lives = _list(asked.fbId, "lives_from")
    if not set(asked.fbIds) <= set(lives):
        return messages.NO_NEW_DATA
    _drop(lives, asked.fbIds)


def _reward_once(rewarded, what):
    if what in rewarded:
        return messages.NO_NEW_DATA
    rewarded.append(what)


@operation("getSharePhotoBonus", "SharePhotoReq", "ShareResponse")
def may_reward_photo(asked, told):
    if asked.photoIndex in _list(asked.fbId, "shared_photos"):
        return messages.NO_NEW_DATA


@operation("setSharaPhotoBonus", "SharePhotoReq", "ShareResponse")
def reward_photo(asked, told):
    return _reward_once(_list(asked.fbId, "shared_photos"), asked.photoIndex)


@operation("setSharePassBonus", "SharePassReq", "ShareResponse")
def reward_pass(asked, told):
    """Gives the reward at most once a day."""
    return _reward_once(_list(asked.fbId, "shared_on_days"), world.now() // 86400)
