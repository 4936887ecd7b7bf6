#include "puzzle/view/board/GamePuzzlePanBlock.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/board/GamePuzzleScene.h"

void GamePuzzlePanBlock::Setup(PuzzleBlockInstance& block) {
  int index = SpliceUtility::GetSpriteIndex(block, [](PuzzleBlockInstance* cell) { return cell->IsSceneBlock(); });
  Edge->SetSprite(spliceList.at(index));
  Edge->SetEnabled(static_cast<bool>(Edge->SpriteOf()));
  SetupHighlightObject(block);
  GameMain::GamePuzzleScene()->SetMaterial(UsedMaterials, Object()->Name());
}

void GamePuzzlePanBlock::SetupHighlightObject(PuzzleBlockInstance& block) {
  _highLight = nullptr;
  if (!_highlightTemplate || !block.IsSceneBlock()) return;
  Ref<SceneObject> light =
      _highlightTemplate->Copy(block.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::BLOCK_UPPER_LAYER));
  light->GetTransform()->SetLocalPosition(block.SceneBlock->Centre);
  light->SetActive(false);
  _highLight = light->Get<Image>();
}

Tween GamePuzzlePanBlock::Light(float seconds, const Curve& curve) {
  if (!_highLight) return {};
  _highLight->Object()->SetActive(true);
  _highLight->SetAlpha(0);
  return tweens::FadeTo(_highLight, 1, seconds).Eased(curve).Replacing();
}

void GamePuzzlePanBlock::DoHighlight() {
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  Light(look.HighlightTime, look.ExtraImageAlphaCurve).WhenComplete({this, &GamePuzzlePanBlock::DisableHighLight});
}

void GamePuzzlePanBlock::DoHighLightInExchangeGlove() {
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  Light(look.HighlightTime + 0.7f, look.ExtraImageAlphaCurve1);
}

void GamePuzzlePanBlock::DisableHighLight() {
  if (!_highLight || !_highLight->Object()->Active()) return;
  tweens::StopOf(_highLight->Object());
  _highLight->Object()->SetActive(false);
}
