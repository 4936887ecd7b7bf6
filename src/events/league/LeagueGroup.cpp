#include "events/league/LeagueGroup.h"

#include "RocketLeague.pb.h"
#include "clock/TimeUtility.h"
#include "config/ConfManager.h"
#include "config/sheets/events/LeagueStateInfoSheet.h"

LeagueMember::LeagueMember(const Protocol::RocketLeagueMember& member)
    : UDID(member.udid()),
      SocialId(member.socialid()),
      AvatarUrl(member.avatarurl()),
      Name(member.name()),
      Score(member.score()),
      Rank(member.rank()),
      LastUpdateTime(member.lastupdatetime()) {}

Protocol::RocketLeagueMember LeagueMember::ToProtocolLeagueMember() const {
  Protocol::RocketLeagueMember member;
  member.set_udid(UDID);
  member.set_socialid(SocialId);
  member.set_avatarurl(AvatarUrl);
  member.set_name(Name);
  member.set_score(Score);
  member.set_rank(Rank);
  member.set_lastupdatetime(LastUpdateTime);
  return member;
}

LeagueGroup::LeagueGroup()
    : LeagueId(ConfManager::Instance()->LoadLeagueStateInfoSheet()->GetNextLeagueId("")),
      LastJoinTime(TimeUtility::GetTimeStamp()) {}

LeagueGroup::LeagueGroup(const Protocol::RocketLeagueGroup& group)
    : LeagueId(group.leagueid()),
      GroupId(group.groupid()),
      Members(group.members().begin(), group.members().end()),
      State(group.state()),
      LastJoinTime(group.lastjointime()),
      ActivitySn(group.activitysn()) {}

Protocol::RocketLeagueGroup LeagueGroup::ToProtocolLeagueGroup() const {
  Protocol::RocketLeagueGroup group;
  group.set_leagueid(LeagueId);
  group.set_groupid(GroupId);
  for (const LeagueMember& member : Members) *group.add_members() = member.ToProtocolLeagueMember();
  group.set_state(State);
  group.set_lastjointime(LastJoinTime);
  group.set_activitysn(ActivitySn);
  return group;
}

const LeagueMember* LeagueGroup::GetMember(const std::string& UDID) const {
  const auto member = std::ranges::find(Members, UDID, &LeagueMember::UDID);
  return member == Members.end() ? nullptr : &*member;
}
