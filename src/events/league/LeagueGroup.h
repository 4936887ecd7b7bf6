#pragma once

namespace Protocol {
class RocketLeagueGroup;
class RocketLeagueMember;
enum ActivityState : int;
}  // namespace Protocol

/// A player of a league group.
class LeagueMember {
 public:
  LeagueMember() = default;
  explicit LeagueMember(const Protocol::RocketLeagueMember& member);
  Protocol::RocketLeagueMember ToProtocolLeagueMember() const;

  std::string UDID;
  std::string SocialId;
  std::string AvatarUrl;
  std::string Name;
  uint32_t Score = 0;  // as the server knows it
  int Rank = 0;        // from 1; 0 for none yet
  uint32_t LastUpdateTime = 0;
};

/// Those who compete in one run of the league.
class LeagueGroup {
 public:
  /// Of the lowest league, joined now.
  LeagueGroup();
  explicit LeagueGroup(const Protocol::RocketLeagueGroup& group);
  Protocol::RocketLeagueGroup ToProtocolLeagueGroup() const;
  /// The first with this id; none when there is none.
  const LeagueMember* GetMember(const std::string& UDID) const;

  std::string LeagueId;  // a row of LeagueStateInfoSheet
  std::string GroupId;
  std::vector<LeagueMember> Members;  // in the server's order
  Protocol::ActivityState State{};
  uint32_t LastJoinTime = 0;
  uint32_t ActivitySn = 0;  // the run
};
