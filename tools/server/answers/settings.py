"""Answers that are the same for every player."""
import re
import time

import messages
import world
from operations import operation


def _numbers(version):
    return [int(number) for number in re.findall(r"\d+", version)]


@operation("getGeneralsettings", "GetGeneralSettingRequest", "SetGeneralSettingResponse")
def general_settings(request, response):
    messages.fill(response, world.state["settings"])


@operation("checkgameversion", "CheckGameVersionRequest", "CheckGameVersionResponse")
def check_version(request, response):
    """Forces an update below the version "least", and suggests one below "latest"."""
    versions, own = world.state["versions"], _numbers(request.RequestHeader.GameVersion)
    for advice in response.AndroidGameVersion, response.IosGameVersion:
        advice.LatestGameVersion, advice.CoolDownTime = versions["latest"], versions["cool_down"]
        advice.Suggestion = (messages.FORCE if own < _numbers(versions["least"]) else
                             messages.SUGGEST if own < _numbers(versions["latest"]) else messages.NA)


@operation("getserverutctime", "GetServerUTCTimeRequest", "GetServerUTCTimeResponse")
def server_time(request, response):
    response.ServerUTCTimeStamp = world.now()
    response.ServerUTCTime = time.strftime("%Y-%m-%d %H:%M:%S", time.gmtime(response.ServerUTCTimeStamp))
