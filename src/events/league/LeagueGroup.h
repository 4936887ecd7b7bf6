#pragma once

namespace Protocol {
class RocketLeagueGroup;
class RocketLeagueMember;
enum ActivityState : int;
}  // namespace Protocol

class LeagueMember {
 public:
  LeagueMember() = default;
  explicit LeagueMember(const Protocol::RocketLeagueMember& member);
  Protocol::RocketLeagueMember ToProtocolLeagueMember() const;

  std::string UDID;
  std::string SocialId;
  std::string AvatarUrl;
  std::string Name;
  uint32_t Score = 0;  // as stored by the server
  int Rank = 0;        // from 1; 0 if there is no rank yet
  uint32_t LastUpdateTime = 0;
};

/// The players who compete with each other in one run (season) of the league.
class LeagueGroup {
 public:
  /// Creates a group of the lowest league. The join time is now.
  LeagueGroup();
  explicit LeagueGroup(const Protocol::RocketLeagueGroup& group);
  Protocol::RocketLeagueGroup ToProtocolLeagueGroup() const;
  /// Returns the first member with this id, or null.
  const LeagueMember* GetMember(const std::string& UDID) const;

  std::string LeagueId;  // key in LeagueStateInfoSheet
  std::string GroupId;
  std::vector<LeagueMember> Members;  // in the server's order
  Protocol::ActivityState State{};
  uint32_t LastJoinTime = 0;
  uint32_t ActivitySn = 0;  // serial number of the league's run
};
