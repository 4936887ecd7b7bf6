#include "puzzle/elements/thrown/PaintDropManager.h"

#include "puzzle/view/layers/GameStatePaintDrop.h"

void PaintDropManager::AddFlyingDrop(Ref<GameStatePaintDrop> view) { _flyingDrops.push_back(view); }

void PaintDropManager::RemoveFlyingDrop(Ref<GameStatePaintDrop> view) { std::erase(_flyingDrops, view); }
