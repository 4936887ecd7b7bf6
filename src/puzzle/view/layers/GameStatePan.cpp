/*
 * Shows one tile of a cover, by choosing a sprite from a list and placing it on the centre of a
 * cell in a named layer of the board. The edge tile also fades in when it is added and fades out
 * before it is removed, both with the same configured duration.
 */
#include "puzzle/view/layers/GameStatePan.h"

#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

void GameStatePan::ReSet(int index) {
  if (!image || index < 0 || index >= std::ssize(PanSpriteList)) return;
  image->SetSprite(PanSpriteList[index]);
  // An empty entry in the list hides the tile, whereas an index outside the list leaves the tile
  // as it is.
  image->SetEnabled(static_cast<bool>(image->SpriteOf()));
}

void GameStatePan::AddToTarget(PuzzleBlockInstance&, int) {}

void GameStatePan::RemoveFromTarget() { OnDead(); }

void GameStatePan::PlaceAt(const PuzzleBlockInstance& block, const std::string& layer) {
  Object()->SetParent(block.ParentBoard()->BoardView->GetGridLayer(layer), Keep::Local);
  GetTransform()->SetLocalPosition(block.SceneBlock->Centre);
  GetTransform()->SetLocalScale({1, 1, 1});
}

void IndicateEdge::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::NODE_BELOW_LAYER);
  if (!image) return;
  image->SetAlpha(0);
  tweens::FadeTo(image, 1, SwitchConfiguration::Instance()->OutlineFadeTime);
}

void IndicateEdge::RemoveFromTarget() {
  float seconds = SwitchConfiguration::Instance()->OutlineFadeTime;
  if (image) {
    // Otherwise an unfinished fade-in would work against the fade-out.
    tweens::StopOf(image->Object());
    tweens::FadeTo(image, 0, seconds);
  }
  PuzzleViews::After(seconds, {this, &IndicateEdge::OnDead});
}
