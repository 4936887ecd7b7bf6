#pragma once
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/patterns/BlastEffect.h"

class GamePuzzleBlock;
class GamePuzzleLineFX;
class GamePuzzleNode;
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

  // TODO: none of these is drawn yet.
  static Ref<SceneObject> PlayEffect(const std::string& path, Vector3 pos, float time, float scale);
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
