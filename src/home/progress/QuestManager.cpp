#include "home/progress/QuestManager.h"

bool QuestManager::CheckAutoOpenQuestPanel() { return false; }  // TODO: opens the list after a won level.
