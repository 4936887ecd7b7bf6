#pragma once
#include "engine/motion/tweens/Tween.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/patterns/BlastEffect.h"

class GamePuzzleBlock;
class GamePuzzleLineFX;
class GamePuzzleNode;
class GamePuzzleState;
class PuzzleNodeInstance;
class PuzzlePoppingMethod;

/// The short-lived effects of the board. Those with a callback hold the model until it comes, in puzzle time.
class GamePuzzleEffect {
 public:
  static void PlayMergeEffect(Ref<GamePuzzleNode> mergeToNode, const std::vector<Ref<GamePuzzleNode>>& mergeNodes,
                              Callback<void()> finishCallback);
  static void PlayItemALLALLSwitchAnimation(PuzzleBlockInstance& srcB, PuzzleBlockInstance& dstB, Callback<void()> cb);

  /// Tells a new rocket's point while the league runs.
  static void ShowLeagueScore(PuzzleNodeInstance& item);
  /// Flashes the piece that a colour-all piece would have changed, had a layer not taken the hit.
  static void ShowBlockedChange(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& block);

  // What has been collected.
  /// The host leaves the board, swells and flies to the target's icon.
  static void PlayNodeDropOutAnimation(Vector3 target, Ref<SceneObject> host, Callback<void()> onComplete, float delay);
  /// Above the board, where it throws a shadow.
  static void LiftOffBoard(Ref<SceneObject> host);
  /// In a bow, from where it stands now.
  static Tween FlyToIcon(Ref<Transform> host, Vector3 target);

  // TODO: none of these is drawn yet.
  static Ref<SceneObject> PlayEffect(const std::string& path, Vector3 pos, float time, float scale);
  static Ref<SceneObject> PlayEffect(const std::string& path, Ref<SceneObject> parent, Vector3 pos, float time,
                                     float scale);
  static Ref<SceneObject> PlayIndicateNodeEffect(PuzzleNodeInstance& node);
  static Ref<SceneObject> PlayMergeLineEffect(Ref<Transform> mergeTrans, Ref<Transform> triggerTrans);
  static void PlayChainEffect(Ref<GamePuzzleState> gamePuzzleState, int state);
  static void PlayHPDownEffcet(Ref<GamePuzzleNode> gamePuzzleNode, const std::string& effectName, float time);
  static void PlayHighlightEffect(PuzzleNodeInstance& node);
  /// The piece moves and turns by the swing; one that pops also flashes, shrinks and fades.
  static void PlayBlast(PuzzleNodeInstance& node, const BlastEffect::Swing& swing, bool shouldPop);
  static void PlaySwapEffect(Ref<GamePuzzleBlock> src, Ref<GamePuzzleBlock> dst);
  static void PlayLineBomEffect(PuzzleBlockInstance& srcBlock, PuzzleBlockInstance& dstBlock);
  static void PlayItemAllAllPopEffect(Ref<Transform> effectTrans);
  static Ref<SceneObject> PlayUsingExchangeGloveEffect(Ref<GamePuzzleNode> node, float time, float scale);
  static void PlayGrassEffect(Ref<GamePuzzleBlock> block);
  static Ref<GamePuzzleLineFX> PlayLineEffect(Ref<Transform> transform, FastVector2Int dir, FastVector2Int blockOffset,
                                              bool isNormalItem, float extraDelay, bool isSupperHammer);
  static void PlayLineHitEffect(Ref<GamePuzzleBlock> gameNode);
  static void PlayItemAllNodePopEffect(Ref<GamePuzzleNode> node);
  static Ref<SceneObject> PlayPvpAddScoreEffect(Ref<Transform> tran, float time);
};
