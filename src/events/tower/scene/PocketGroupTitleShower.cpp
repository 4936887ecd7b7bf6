/*
 * Shows the name of the floor group at the scroll position. OnScroll() changes the text when the
 * group changes, and replays the animation if ShowTitle() has allowed it.
 */
#include "events/tower/scene/PocketGroupTitleShower.h"

#include "config/sheets/events/PocketGroupInfoSheet.h"
#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/ui/TextGraphic.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "ui/panels/PanelPart.h"

void PocketGroupTitleShower::Init() { PocketBuildingSceneLocator::GetService().RegisterMoveService(this); }

void PocketGroupTitleShower::DeInit() { PocketBuildingSceneLocator::GetService().CancelMoveService(this); }

void PocketGroupTitleShower::OnScroll(int firstIndex, float, float) {
  const auto floor = PocketBuildingActivity::GetLayerConf()->GetPocketLayerInfoData(firstIndex);
  // Within a group, scrolling must not restart the animation.
  if (!floor || floor->GroupId == _curTitleGroupIndex) return;
  const auto group = PocketBuildingActivity::GetGroupConf()->GetPocketGroupInfoData(floor->GroupId);
  if (!group) return;
  // Stored even while the title is hidden, so that ShowTitle(true) plays with the current name.
  _curTitleGroupIndex = group->GroupId;
  PanelPart::ShowText(TitleTmp, group->GroupName);
  if (_canShow) PlayTitleFrom(0);
}

void PocketGroupTitleShower::ShowTitle(bool isShow) {
  _canShow = isShow;
  // Hiding jumps to the end of the same animation, showing plays it from the start.
  PlayTitleFrom(isShow ? 0 : 1);
}

void PocketGroupTitleShower::PlayTitleFrom(float share) { TitleAnimator->PlayState("play", share); }
