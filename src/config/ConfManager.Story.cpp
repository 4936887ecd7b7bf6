/*
 * Gives typed, read-only access to the sheets of the story, from chapters, comics and days to
 * quests and reactions, by passing each class to LoadCSVSheet(). Nine of the eleven sheets are in
 * PreloadedSheets, and ConfManager::KeyOf() derives their keys from the class names.
 */
#include "config/ConfManager.h"
#include "config/sheets/story/ChapterBaseInfoSheet.h"
#include "config/sheets/story/ComicBaseInfoSheet.h"
#include "config/sheets/story/ComicContentInfoSheet.h"
#include "config/sheets/story/CommentQuestSheet.h"
#include "config/sheets/story/DayBaseInfoSheet.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "config/sheets/story/MemoryBaseInfoSheet.h"
#include "config/sheets/story/PuzzlePieceInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"
#include "config/sheets/story/ReactionBaseInfoSheet.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"

Shared<const ChapterBaseInfoSheet> ConfManager::LoadChapterBaseInfoSheet() {
  return LoadCSVSheet<ChapterBaseInfoSheet>();
}
Shared<const ComicBaseInfoSheet> ConfManager::LoadComicBaseInfoSheet() { return LoadCSVSheet<ComicBaseInfoSheet>(); }
// NotInRaw names this sheet, so PreloadConfig() loads it and PreloadConfigInRaw() doesn't.
Shared<const ComicContentInfoSheet> ConfManager::LoadComicContentInfoSheet() {
  return LoadCSVSheet<ComicContentInfoSheet>();
}
Shared<const CommentQuestSheet> ConfManager::LoadCommentQuestSheet() { return LoadCSVSheet<CommentQuestSheet>(); }
Shared<const DayBaseInfoSheet> ConfManager::LoadDayBaseInfoSheet() { return LoadCSVSheet<DayBaseInfoSheet>(); }
Shared<const DayQuestInfoSheet> ConfManager::LoadDayQuestInfoSheet() { return LoadCSVSheet<DayQuestInfoSheet>(); }
Shared<const MemoryBaseInfoSheet> ConfManager::LoadMemoryBaseInfoSheet() { return LoadCSVSheet<MemoryBaseInfoSheet>(); }
// The key comes from the class, not from the method, so it is PuzzlePieceInfo without Config. No
// preload routine loads it.
Shared<const PuzzlePieceInfoSheet> ConfManager::LoadPuzzlePieceInfoConfigSheet() {
  return LoadCSVSheet<PuzzlePieceInfoSheet>();
}
Shared<const QuestBaseInfoSheet> ConfManager::LoadQuestBaseInfoSheet() { return LoadCSVSheet<QuestBaseInfoSheet>(); }
// Not in PreloadedSheets either, so a preload leaves it out of the cache.
Shared<const QuestOperationInfoSheet> ConfManager::LoadQuestOperationInfoSheet() {
  return LoadCSVSheet<QuestOperationInfoSheet>();
}
Shared<const ReactionBaseInfoSheet> ConfManager::LoadReactionBaseInfoSheet() {
  return LoadCSVSheet<ReactionBaseInfoSheet>();
}
