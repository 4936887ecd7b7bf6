#include "puzzle/elements/planes/PlaneEventManager.h"

#include "events/bird/ShruikenCollectEvent.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

void PlaneEventManager::CollectItem(NodeType type, Ref<Transform> src, bool canAll) {
  auto game = PuzzleGameMain::Instance();
  if ((game && game->State() == GameState::LastBonus) || (type == NodeType::All && !canAll)) return;
  ShruikenCollectEvent collected;
  collected.Type = type;
  collected.Src = src;
  MarlowFramework::MarlowEventManager::instance()->Raise(collected);
}
