#include "home/progress/operations/QuestEasySetting.h"

#include "config/ConfManager.h"

void QuestEasySetting::OnEnabled() { ConfManager::Instance()->LoadChapterBaseInfoSheet(); }
