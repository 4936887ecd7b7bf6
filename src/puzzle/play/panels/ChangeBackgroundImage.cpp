#include "puzzle/play/panels/ChangeBackgroundImage.h"

#include "content/GameAssetManager.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/ui/Image.h"
#include "framework/MarlowEventManager.h"
#include "framework/events/GameEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using MarlowFramework::MarlowEventManager;

void ChangeBackgroundImage::OnWake() { MarlowEventManager::Listen(this, &ChangeBackgroundImage::OnGameStart); }

void ChangeBackgroundImage::OnGameStart(const GameStartEvent&) {
  const std::string& path = PuzzleGameMain::Instance()->Level->LevelRawData->bgPath;
  if (path.empty()) return;
  if (Asset<Sprite> picture = GameAssetManager::LoadSprite(path)) _image->SetSprite(picture);
}
