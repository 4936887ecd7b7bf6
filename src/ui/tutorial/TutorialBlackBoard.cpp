#include "ui/tutorial/TutorialBlackBoard.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"

namespace {

struct ToolLock {
  const char* flag;
  int enableLevel;
};
constexpr ToolLock ToolLocks[] = {{"DISABLE_ITEM_1", 13}, {"DISABLE_ITEM_2", 19},      {"DISABLE_ITEM_3", 25},
                                  {"DISABLE_HAMMER", 10}, {"DISABLE_SUPERHAMMER", 16}, {"DISABLE_GLOVE", 27}};

}  // namespace

void TutorialBlackBoard::SetFlag(const std::string& flag) {
  if (!HasFlag(flag)) Instance()->_currentFlags.push_back(flag);
}

void TutorialBlackBoard::ResetFlag(const std::string& flag) { std::erase(Instance()->_currentFlags, flag); }

bool TutorialBlackBoard::HasFlag(std::string_view flag) {
  return std::ranges::count(Instance()->_currentFlags, flag) > 0;
}

void TutorialBlackBoard::SetFlagAction(const std::string& flag, bool isReset) {
  if (isReset)
    ResetFlag(flag);
  else
    SetFlag(flag);
}

void TutorialBlackBoard::FetchServerDataReSetFlag(int level) {
  for (const ToolLock& lock : ToolLocks) SetFlagAction(lock.flag, level >= lock.enableLevel);
}

int TutorialBlackBoard::UnlockLevelOf(std::string_view flag) {
  auto lock = std::ranges::find(ToolLocks, flag, &ToolLock::flag);
  return lock == std::end(ToolLocks) ? 0 : lock->enableLevel;
}

void TutorialBlackBoard::AddLimitedBlocks(const std::vector<int>& indices) { Instance()->_limitedBlocks = indices; }

void TutorialBlackBoard::ClearLimitedBlocks() { Instance()->_limitedBlocks.clear(); }

bool TutorialBlackBoard::IsBlockCanClick(PuzzleBlockInstance* block) {
  const std::vector<int>& limited = Instance()->_limitedBlocks;
  return limited.empty() || (block && std::ranges::count(limited, block->Index) > 0);
}
