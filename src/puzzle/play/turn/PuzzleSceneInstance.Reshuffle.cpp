#include "puzzle/play/turn/PuzzleSceneInstance.h"

#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/turn/PuzzleSceneIndicate.h"
#include "ui/tutorial/TutorialManager.h"

void PuzzleSceneInstance::CheckReplace() {
  if (_indicate->HasPotentialSwitch() || TutorialManager::IsTutorialRunning() || !IsSceneIdle()) return;
  CurrentBoard()->MakeLegalBoard();
}
