"""Live events and the league.

An event repeats without end, starting at "start". "seconds" are the lengths of its periods: notice, open, reward and closed. A
change of "seconds" also changes the current run, but not its number. A new "start" begins a new run. "open_for" only changes
one run: it stays open for so many seconds from now. This can extend the current run, end it (0), or open a new one if the
rewards of the last one are over. The next run begins at its usual time, or later if the changed one takes longer.

A player has completed an event if their last save reaches all values in "finished", such as {"CompleteTimes": 1}, and contains
all styles in "brings". Later runs are then closed for this player, and so are events that have this one as their parent."""
import hashlib
import json
import random
from typing import NamedTuple

import messages
import world
from operations import operation

LEAGUE = "Act_RocketLeague"
CLOSED = "AC_CLOSED"
PERIODS = ("AC_NOTICE", "AC_OPEN", "AC_REWARD", CLOSED)
COINS = 20001
FACES = 70001  # item id of the first of eight profile pictures


class Run(NamedTuple):
    number: int  # how often the event has taken place, with the current run; from 1
    period: str
    next_period: str
    until_next: int
    until_closed: int  # seconds until the end of the open period
    played: float  # from 0 to 1: share of the open period that has passed


class Days(NamedTuple):
    """The times of one run: the one that began last, or the first."""

    number: int
    start: int
    lengths: list


def _days(event):
    first = Days(event.get("number", 1), event["start"], event.get("lengths", event["seconds"]))
    later = world.now() - first.start - sum(first.lengths)
    if later < 0:
        return first
    rounds, passed = divmod(later, sum(event["seconds"]))
    return Days(first.number + 1 + rounds, world.now() - passed, event["seconds"])


def _run(event):
    number, start, lengths = _days(event)
    ends = [(period, sum(lengths[: at + 1])) for at, period in enumerate(PERIODS) if lengths[at]]
    passed, closing = world.now() - start, sum(lengths[:2])
    if passed < 0:
        return Run(number, CLOSED, ends[0][0], -passed, closing - passed, 0)
    at = next(at for at, (_, end) in enumerate(ends) if passed < end)
    of_next_run = next(period for period, length in zip(PERIODS, event["seconds"]) if length)
    following = ends[at + 1][0] if at + 1 < len(ends) else of_next_run
    played = min(max(passed - lengths[0], 0) / lengths[1], 1) if lengths[1] else 1
    return Run(number, ends[at][0], following, ends[at][1] - passed, max(closing - passed, 0), played)


def _open_for(days, seconds):
    now, next_start = world.now(), days.start + sum(days.lengths)
    notice, opened, reward, _ = days.lengths
    passed = now - days.start
    if not seconds and not 0 <= passed < notice + opened:
        return days
    if not 0 <= passed < notice + opened + reward:
        days, notice, passed = Days(days.number + 1, now, days.lengths), 0, 0
    notice = min(notice, passed)
    lengths = [notice, passed - notice + seconds, reward]
    return days._replace(lengths=[*lengths, max(next_start - days.start - sum(lengths), 0)])


def adjust_runs(before):
    """Adjusts the runs after the staff have changed the events. A player whose run gets another number loses its progress."""
    for name, event in world.state["events"].items():
        old, seconds = before.get(name), event.pop("open_for", None)
        if old and old["start"] != event["start"]:
            event.pop("lengths", None)
            event["number"] = _days(old).number + 1
        elif old and old["seconds"] != event["seconds"]:
            days = _days(old)
            event.update(number=days.number, start=days.start)
            if days.lengths == old["seconds"]:
                event.pop("lengths", None)
        if seconds is not None:
            days = _open_for(_days(event), seconds)
            event.update(number=days.number, start=days.start, lengths=days.lengths)


def _reaches(kept, goal):
    """True if the saved value reaches the goal. Uploaded data can be damaged: then this event counts as not reached, and the
    others still work."""
    try:
        if not isinstance(goal, dict):
            return int(kept or 0) >= goal  # large numbers are stored as text
        kept = json.loads(kept or "{}") if isinstance(kept, str) else kept  # an event's own data is stored as text
        return all(_reaches(kept.get(name), least) for name, least in goal.items())
    except (AttributeError, TypeError, ValueError):
        return False


def _owns_styles(record, looks):
    """True if the player owns all these styles. A prize may be won but not collected yet."""
    owned = {thing.get("RepairID"): thing.get("DecStyles", []) for thing in record.get("RData", [])}
    return all(look in owned.get(thing, []) for thing, look in looks.items())


def _is_over(name, record):
    """True if the player has completed the event. The run in which they completed it still continues to its end."""
    event = world.state["events"].get(name)
    if not event:
        return False
    kept = record.get("UData", {}).get("ActivityData", {}).get("ActivityDataMap", {}).get(name, {})
    is_finished = "finished" in event and _reaches(kept, event["finished"]) and _owns_styles(record, event.get("brings", {}))
    if is_finished and kept.get("ActivitySN") != _run(event).number:
        return True
    return _is_over(event.get("told", {}).get("ParentActivityId"), record)


def _for_player(name, event, udid):
    run, record = _run(event), world.state["players"].get(udid, {}).get("record", {})
    return run._replace(period=CLOSED, next_period=CLOSED, until_closed=0) if _is_over(name, record) else run


@operation("getactivitystate", "GetActivityStateRequest", "GetActivityStateResponse")
def states(request, response):
    for name, event in world.state["events"].items():
        run = _for_player(name, event, request.RequestHeader.UDID)
        info = response.ActivityBaseInfos.add(ActivityId=name, ActivitySN=run.number, State=run.period,
                                          NextState=run.next_period, NextStateCountDown=run.until_next,
                                          CloseCountDown=run.until_closed)
        messages.fill(info, event.get("told", {}))


@operation("recycleactivitytoken", "RecycleActivityTokenRequest", "RecycleActivityTokenResponse")
def recycle(request, response):
    coins = sum(max(token.Value, 0) for token in request.ActivityTokens) * world.state["coins_per_token"]
    if coins:
        response.UserItems.add(ItemId=COINS, Quantity=coins)


def _league(path, question, reply):
    """Registers an answer of the league. The function gets the player's score and the current run. The player joins a new run
    once all rewards of the last one are collected."""

    def add(function):
        @operation(path, question, reply)
        def serve(request, response):
            if LEAGUE not in world.state["events"]:
                return messages.WRONG_ACTIVITY
            if request.Header.UDID in ("", "1"):  # before the first login, all players would share one score
                return messages.UDID_NULL
            run, player = _run(world.state["events"][LEAGUE]), world.player(request.Header.UDID)
            own = player.setdefault("league", {"id": world.state["league"]["ids"][0], "run": run.number, "score": 0})
            if own["run"] != run.number and _state(own, run) != "COMPLETED":
                own = player["league"] = {"id": own.get("next", own["id"]), "run": run.number, "score": 0}
            code = function(request, own, run)
            response.GroupData.CopyFrom(_group(own, run, request.Header.UDID))
            return code

        return function

    return add


def _state(own, run):
    if "next" in own:
        return "REWARDED"
    if own["run"] == run.number and run.period in PERIODS[:2]:
        return "OPEN" if run.period == "AC_OPEN" else "PREOPEN"
    return "COMPLETED" if own["score"] else "CLOSED"


def _group_id(own):
    return f"{own['id']}-{own['run']}"


def _members(own, run):
    """Returns the table, best first: computer rivals, whose scores grow while the league is open, and all players of the same
    league and run. Players who have moved on keep their places."""
    rules, luck = world.state["league"], random.Random(own["run"])
    played = run.played if own["run"] == run.number else 1
    members = [{"UDID": f"rival{at}", "Name": name, "AvatarUrl": str(FACES + at % 8), "Score": int(luck.randint(1, rules["best_rival"]) * played)}
               for at, name in enumerate(rules["rivals"])]
    members += [{"UDID": udid, **member} for udid, member in rules["tables"].get(_group_id(own), {}).items()]
    return sorted(members, key=lambda member: -member["Score"])


def _visible_udid(asker, udid):
    """Returns the UDID that other players see. The real one would allow them to send requests for this player."""
    return udid if udid == asker else hashlib.sha256(udid.encode()).hexdigest()[:16]


def _group(own, run, asker):
    members = [member | {"UDID": _visible_udid(asker, member["UDID"]), "Rank": rank if member["Score"] else 0}
               for rank, member in enumerate(_members(own, run), 1)]
    return messages.RocketLeagueGroup(LeagueId=own.get("next", own["id"]), GroupId=_group_id(own),
                                      ActivitySN=own["run"], State=_state(own, run), Members=members)


@_league("getleaguedata", "FetchLeagueGroupReq", "FetchLeagueGroupRes")
def group(request, own, run):
    pass


@_league("updateleaguescore", "UpdateLeagueScoreReq", "UpdateLeagueScoreRes")
def score(request, own, run):
    if _state(own, run) != "OPEN":
        return messages.ACTIVITY_STATE_ERROR
    own["score"] = max(own["score"], request.Score)
    name = world.player(request.Header.UDID).get("record", {}).get("UData", {}).get("UserName", "")
    table = world.state["league"]["tables"].setdefault(_group_id(own), {})
    table[request.Header.UDID] = {"Name": name, "Score": own["score"]}


@_league("getleaguereward", "FetchLeagueRewardReq", "FetchLeagueRewardRes")
def reward(request, own, run):
    if _state(own, run) != "COMPLETED":
        return messages.SUCCESS_NO_DATA
    ids, best = world.state["league"]["ids"], _members(own, run)[: world.state["league"]["promoted"]]
    rises = any(member["UDID"] == request.Header.UDID for member in best)
    own["next"] = ids[min(ids.index(own["id"]) + rises, len(ids) - 1)]
