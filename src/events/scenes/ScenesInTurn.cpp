#include "events/scenes/ScenesInTurn.h"

#include "Activity.pb.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUtil.h"
#include "home/story/screenplays/ScreenplayManager.h"
#include "player/UserInfoManager.h"

using Tessel::Construct::UserInfoManager;

namespace {

constexpr const char* Entry = "ScenesInTurn";

/// Returns the played scenes, the latest last.
std::vector<std::string> PlayedScenes() {
  const auto entry = ActivityUtil::GetActivityUserInfoData(Entry);
  return entry ? Split(entry->misc(), '|') : std::vector<std::string>();
}

void RecordPlayed(std::vector<std::string> heard, const std::string& scene) {
  std::erase(heard, scene);
  heard.push_back(scene);
  Protocol::ActivityData entry;
  entry.set_activityid(Entry);
  entry.set_misc(Join(heard, "|"));
  UserInfoManager::Instance()->Info.UpdateActivityData(entry);
}

}  // namespace

std::string ScenesInTurn::PickAndRecord(const std::string& scenes) {
  std::vector<std::string> next = Split(scenes, '|');
  std::erase_if(next, std::not_fn(&ScreenplayManager::IsScreenplayConditionMet));
  if (next.empty()) return "";
  if (next.size() == 1) return next[0];
  const std::vector<std::string> heard = PlayedScenes();
  const auto turn = [&](const std::string& scene) {
    const auto at = std::ranges::find(heard, scene);
    return at == heard.end() ? -1 : at - heard.begin();
  };
  const std::string scene = *std::ranges::min_element(next, {}, turn);
  RecordPlayed(heard, scene);
  return scene;
}
