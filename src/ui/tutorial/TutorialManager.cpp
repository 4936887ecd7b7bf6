#include "ui/tutorial/TutorialManager.h"

// TODO: whether a main tutorial runs.
bool TutorialManager::IsTutorialRunning() { return false; }
