/*
 * Shows the walls of a cell and breaks those that disappear. _visibleBricks holds the last mask,
 * with which ResetWithAnimation() compares the new one. When no wall is left, Pop() sends the view
 * back to its pool after a short delay.
 */
#include "puzzle/view/layers/GameStateBrick.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {
constexpr const char* Standing[] = {"idle1", "idle2"};
constexpr const char* Breaking[] = {"bom1", "bom2"};
constexpr const char* Pushed[] = {"change_d", "change_l", "change_u", "change_r"};  // indexed by PuzzleDir

bool HasWall(int walls, int index) { return walls >> index & 1; }
}  // namespace

Ref<SkeletonImage> GameStateBrick::Wall(int index) const {
  // The cast turns a negative index into a huge number, so one comparison covers both ends.
  return static_cast<size_t>(index) < ShowImages.size() ? ShowImages[index] : nullptr;
}

void GameStateBrick::Reset(int walls) {
  _visibleBricks = walls;
  for (int i : {0, 1}) {
    if (!Wall(i)) continue;
    Wall(i)->Object()->SetActive(HasWall(walls, i));
    if (HasWall(walls, i)) Looks::Play(Wall(i), Standing[i], true);
  }
}

void GameStateBrick::ResetWithAnimation(int walls) {
  // Finds the walls that were in the old mask but not in the new one: from 3 to 1, `broken` is 3 &
  // ~1 = 2, the left wall.
  int broken = std::exchange(_visibleBricks, walls) & ~walls;
  for (int i : {0, 1}) {
    if (!HasWall(broken, i)) continue;
    Looks::Sound(WwiseAudioManager::EventType::BrickPop);
    Looks::Play(Wall(i), Breaking[i]);
    if (Wall(i)) GamePuzzleEffect::PlayEffect("FX_Brick", Wall(i)->GetTransform()->Position(), 2, 1);
  }
}

void GameStateBrick::Pop(int walls, Callback<void()> popFinish) {
  // A negative value leaves the walls unchanged, but still calls back.
  if (walls >= 0) ResetWithAnimation(walls);
  if (walls == 0) OnDead();
  popFinish();
}

void GameStateBrick::OnDead() {
  PuzzleViews::After(0.25f, [view = Ref(this)] {  // wait until the last wall has finished breaking
    if (view) view->GamePuzzleState::OnDead();
  });
}

void GameStateBrick::PlayCannotSwitchBounceAnimation(PuzzleDir dir) {
  // Down (0) and up (2) give wall 0, left (1) and right (3) give wall 1, because a wall can be
  // pushed from both sides.
  int way = static_cast<int>(dir), wall = way % 2;
  if (IsStraight(dir) && HasWall(_visibleBricks, wall)) Looks::Play(Wall(wall), Pushed[way]);
}
