#include "puzzle/play/turn/PuzzleSceneInstance.h"

//INC

void PuzzleSceneInstance::CheckReplace() {
  if (_indicate->HasPotentialSwitch() || TutorialManager::IsTutorialRunning() || !IsSceneIdle()) return;
  CurrentBoard()->MakeLegalBoard();
}
