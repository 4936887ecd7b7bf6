"""Friends' levels and lives, and rewards for sharing. The data of each social id is in the state under "friends"."""
import messages
import world
from operations import operation as any_operation


def operation(path, question, reply):
    """Registers an answer that only the player who owns the account can get."""
    def add(function):
        @any_operation(path, question, reply)
        def serve(request, response):
            if world.state["logins"].get(request.fbId) != request.RequestHeader.UDID:
                return messages.LOGIN_NOT_MATCH
            return function(request, response)

        return serve

    return add


def _list(social_id, name):
    return world.state["friends"].setdefault(social_id, {}).setdefault(name, [])


def _add(to, one):
    if one not in to:
        to.append(one)


def _drop(of, gone):
    of[:] = [one for one in of if one not in gone]


def _add_levels(social_ids, response):
    for social_id in social_ids:
        player = world.state["players"].get(world.state["logins"].get(social_id), {})
        response.UserFriendLevelInfos.add(fbId=social_id, Level=player.get("record", {}).get("UData", {}).get("Level", 0))


@operation("getFriendsLevel", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def levels(request, response):
    _add_levels([one for one in request.fbIds if one in world.state["logins"]], response)


@operation("getFriendsgiveList", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def givers(request, response):
    _add_levels(_list(request.fbId, "lives_from"), response)


@operation("getFriendsRequestList", "UserFriendsRequest", "CommonUserFriendsInfoResponse")
def askers(request, response):
    _add_levels(_list(request.fbId, "asked_by"), response)


@operation("giveFriendsLife", "UserFriendsRequest", "CommonFriendsResponse")
def give(request, response):
    for friend in request.fbIds:
        _add(_list(friend, "lives_from"), request.fbId)
    _drop(_list(request.fbId, "asked_by"), request.fbIds)


@operation("askFriendsForLife", "UserFriendsRequest", "CommonFriendsResponse")
def ask(request, response):
    for friend in request.fbIds:
        _add(_list(friend, "asked_by"), request.fbId)


@operation("acceptFriendsLife", "UserFriendsRequest", "CommonFriendsResponse")
def accept(request, response):
    lives = _list(request.fbId, "lives_from")
    if not set(request.fbIds) <= set(lives):
        return messages.NO_NEW_DATA
    _drop(lives, request.fbIds)


def _reward_once(rewarded, what):
    if what in rewarded:
        return messages.NO_NEW_DATA
    rewarded.append(what)


@operation("getSharePhotoBonus", "SharePhotoReq", "ShareResponse")
def may_reward_photo(request, response):
    if request.photoIndex in _list(request.fbId, "shared_photos"):
        return messages.NO_NEW_DATA


@operation("setSharaPhotoBonus", "SharePhotoReq", "ShareResponse")
def reward_photo(request, response):
    return _reward_once(_list(request.fbId, "shared_photos"), request.photoIndex)


@operation("setSharePassBonus", "SharePassReq", "ShareResponse")
def reward_pass(request, response):
    """Gives the reward at most once a day."""
    return _reward_once(_list(request.fbId, "shared_on_days"), world.now() // 86400)
