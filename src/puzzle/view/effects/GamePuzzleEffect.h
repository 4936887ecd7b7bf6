#pragma once
#include "engine/motion/tweens/Tween.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/pops/patterns/BlastEffect.h"

namespace engine {
class Image;
}
class GamePuzzleBlock;
class GamePuzzleLineFX;
class GamePuzzleNode;
class GamePuzzleState;
class LightningBoltEx;
class PuzzleNodeInstance;
class PuzzlePoppingMethod;

/// The short-lived effects of the board. One that is played for a time goes back to its pool after so much puzzle time;
/// the others belong to their caller. On silent views, and for a name without a template, only the picture is missing:
/// the answer is none, and every callback comes at its usual time.
class GamePuzzleEffect {
 public:
  // ---- The templates. To a name that ends with _ the code adds a colour, a piece or a direction.
  static constexpr const char* EFFECT_NODE_SWITCH = "FX_NodeSwitch";
  static constexpr const char* EFFECT_NODE_HIGHLIGHT_NAME = "FX_Node_Highlight_";
  static constexpr const char* EFFECT_MERGE = "FX_NodeCombine";
  static constexpr const char* EFFECT_MERGE_LINE = "FX_NodeCombine_xian";
  static constexpr const char* EFFECT_GRASS_H = "FX_Grass_Animation_H";
  static constexpr const char* EFFECT_GRASS_V = "FX_Grass_Animation_V";
  static constexpr const char* EFFECT_CHAIN_ONE = "FX_chain_Animation_01";
  static constexpr const char* EFFECT_CHAIN_TWO = "FX_chain_Animation_02";
  static constexpr const char* EFFECT_NODE_AREA = "FX_Area_Pop";
  static constexpr const char* EFFECT_AREA_AREA = "FX_AreaArea_Pop";
  static constexpr const char* EFFECT_SUPERHAMMER_LINE = "FX_SuperHammer_trail";
  static constexpr const char* EFFECT_LINE_ANIMATION = "FX_Line_daodan";
  static constexpr const char* EFFECT_LINE_MERGE_ANIMATION = "FX_LineMerge_daodan";
  static constexpr const char* EFFECT_LINE_LINE_LIGHT = "FX_LineLine_guang";
  static constexpr const char* EFFECT_LINE_LIGHT = "FX_LinePop_guang";
  static constexpr const char* EFFECT_LINE_HIT = "FX_Line_daodan_hit";
  static constexpr const char* EFFECT_LINE_AREA_BOM = "FX_BomLine_guangxiao";
  static constexpr const char* EFFECT_LINE_AREA_LIGHT_V = "FX_BomLine_jiaohuan_sx";
  static constexpr const char* EFFECT_LINE_AREA_LIGHT_H = "FX_BomLine_jiaohuan_zy";
  static constexpr const char* EFFECT_CROSS_START = "FX_PlaneLaunch";
  static constexpr const char* EFFECT_CROSS_CROSS_START = "FX_PlaneLaunch_zuhe";
  static constexpr const char* EFFECT_CROSS_TRAIL = "FX_Planeweuowei";
  static constexpr const char* EFFECT_CROSS_HIT_TARGET = "FX_PlaneHit";
  static constexpr const char* EFFECT_ALL_ROTATE = "FX_FivePop_qiu_Start";
  static constexpr const char* EFFECT_ALL_ROTATE_END = "FX_FivePop_qiu_End";
  static constexpr const char* EFFECT_ALL_LINE_EFFECT = "FX_FivePop_sx_guangbo";
  static constexpr const char* EFFECT_FIVE_LIGHT_BOLT_NAME = "FX_LightingBolt_";
  static constexpr const char* EFFECT_ALL_TRIGGER_POP_READY_NAME = "FX_AllTriggeredPop_";
  static constexpr const char* EFFECT_ALL_TRIGGER_POP_READY_NAME_JIGSAW = "FX_AllTriggeredPop_Puzzlebroke";
  static constexpr const char* EFFECT_FIVE_AND_ITEM_GUANG_QUAN_NAME = "FX_FiveAndItem_GuangQuan_";
  static constexpr const char* EFFECT_ALL_AND_OTHER_ITEM_POP_READY_LIGHT_NAME = "FX_FivePOP_Item_Pop";
  static constexpr const char* EFFECT_FIVE_FIVE_SWITCH_ANIMATION_NAME = "FX_FiveFive_SwitchAnim_";
  static constexpr const char* EFFECT_ALL_ALL_POP_EFFECT = "FX_FivePOP_FivePOP_guangxiao";
  static constexpr const char* EFFECT_BOOST_EFFECT = "FX_Boost_Glow";
  static constexpr const char* INDICAT_EFFECT = "FX_tuan_";
  static constexpr const char* JIGSAW_PIECE_INDICAT_EFFECT = "FX_tuan_puzzlebroke";
  static constexpr const char* EFFECT_EXANGEGLOVE = "FX_jiaohuanshou";
  static constexpr const char* PVP_ADD_SCORE_EFFECT = "+1daodan";
  static constexpr const char* EFFECT_SUPER_GUN_WATER_SHOT = "FX_SuperGunWaterShot";
  static constexpr const char* EFFECT_SUPER_GUN_BUBBLE = "FX_SuperGunBubble";
  static constexpr const char* EFFECT_SUPER_GUN_SMOKE = "FX_SuperGunSmoke";
  static constexpr const char* EFFECT_SUPER_GUN_BOMB = "FX_SuperGunBomb";

  // ---- Any effect, by name. Without a parent it lies under a root of that name, above the board. Its size is
  // authored: the scale does not last.
  static Ref<SceneObject> PlayEffect(const std::string& path, Vector3 pos, float time, float scale = 1);
  static Ref<SceneObject> PlayEffect(const std::string& path, Vector3 pos, Quaternion rotation, float time,
                                     float scale = 1);
  static Ref<SceneObject> PlayEffect(const std::string& path, Ref<SceneObject> parent, Vector3 pos, float time,
                                     float scale = 1);
  static Ref<SceneObject> PlayEffect(const std::string& path, Ref<SceneObject> parent, Vector3 pos, Quaternion rotation,
                                     float time, float scale = 1);
  /// Calls back when the time is over: never, for one that stays.
  static Ref<SceneObject> PlayEffect(const std::string& path, Ref<SceneObject> parent, Vector3 pos, float time,
                                     Quaternion rotation, float scale, Callback<void()> callback = {});
  // The same for a variant of a shared template.
  static Ref<SceneObject> PlayEffect(const std::string& path, const std::string& templatePath, Vector3 pos,
                                     Quaternion rotation, float time, float scale);
  static Ref<SceneObject> PlayEffect(const std::string& path, const std::string& templatePath, Ref<SceneObject> parent,
                                     Vector3 pos, Quaternion rotation, float time, float scale);
  static Ref<SceneObject> PlayEffect(const std::string& path, const std::string& templatePath, Ref<SceneObject> parent,
                                     Vector3 pos, float time, float scale);
  /// None on silent views.
  static Ref<SceneObject> Root(const std::string& key);
  /// Puts a view under a root, and so above the board.
  static void Raise(Ref<SceneObject> view, const std::string& key);
  /// So many cells of uiRoot's space, in the world.
  static Vector3 GetBlockWorldSize(Ref<Transform> uiRoot, float xScale, float yScale);

  // ---- Swaps, matches, hints and layers.
  static void PlaySwapEffect(Ref<GamePuzzleBlock> src, Ref<GamePuzzleBlock> dst);
  static Ref<SceneObject> PlayUsingExchangeGloveEffect(Ref<GamePuzzleNode> node, float time, float scale);
  static void PlayHighlightEffect(PuzzleNodeInstance& node);
  static void PlayMergeEffect(Ref<GamePuzzleNode> mergeToNode, const std::vector<Ref<GamePuzzleNode>>& mergeNodes,
                              Callback<void()> finishCallback);
  static Ref<SceneObject> PlayMergeLineEffect(Ref<Transform> mergeTrans, Ref<Transform> triggerTrans);
  /// The piece moves and turns by the swing; one that pops also flashes, shrinks and fades.
  static void PlayBlast(PuzzleNodeInstance& node, const BlastEffect::Swing& swing, bool shouldPop);
  static Ref<SceneObject> PlayIndicateNodeEffect(PuzzleNodeInstance& node);
  static void PlayHPDownEffcet(Ref<GamePuzzleNode> gamePuzzleNode, const std::string& effectName, float time);
  static void PlayGrassEffect(Ref<GamePuzzleBlock> block);
  static void PlayChainEffect(Ref<GamePuzzleState> gamePuzzleState, int state);
  static void PlayBoostEffect(Ref<Transform> trans);
  static void PlayDoublePlaneBoostEffect();
  static Ref<SceneObject> PlayPvpAddScoreEffect(Ref<Transform> tran, float time);
  /// Tells a new rocket's point while the league runs.
  static void ShowLeagueScore(PuzzleNodeInstance& item);

  // ---- Rockets, bombs, planes and the gun.
  static Ref<GamePuzzleLineFX> PlayLineEffect(Ref<Transform> transform, FastVector2Int dir, FastVector2Int blockOffset,
                                              bool isNormalItem, float extraDelay, bool isSupperHammer);
  static void PlayLineHitEffect(Ref<GamePuzzleBlock> gameNode);
  static void PlayLineLightEffect(Ref<GamePuzzleNode> gameNode);
  static void PlayLineBomEffect(PuzzleBlockInstance& srcBlock, PuzzleBlockInstance& dstBlock);
  static void PlayLineBomEffect(Ref<Transform> bomTrans);
  static void PlayAreaEffect(Ref<Transform> transform);
  static void PlayMergedAreaEffect(PuzzleNodeInstance& node);
  static Ref<SceneObject> PlayFlightStartEffect(Ref<Transform> itemFlightTrans, Ref<Transform> uiRoot,
                                                PuzzleNodeInstance& node);
  static void PlayFlightLaunchScaleEffect(Ref<Image> imageForAnim, float angle);
  static Ref<SceneObject> PlayFlightTrailEffect(Ref<Transform> itemFlightTrans);
  static Ref<SceneObject> PlayFlightHitTargetEffect(Ref<Transform> itemFlightTrans);
  static void PlaySuperGunAreaEffect(Ref<Transform> transform);
  static Ref<SceneObject> PlaySuperGunShootEffect(Ref<Transform> itemGunTrans, PuzzleDir dir);
  static Ref<SceneObject> PlaySuperGunBubbleEffect(Ref<Transform> start, Ref<Transform> end, float duration);
  static Ref<SceneObject> PlaySuperGunSmokeEffect(Ref<Transform> itemGunTrans);

  // ---- The colour-all piece.
  static Ref<SceneObject> PlayItemAllRotateEffect(Ref<Transform> allTrans);
  static Ref<SceneObject> PlayItemAllRotateEndEffect(Ref<Transform> allTrans);
  static void PlayItemAllLineBoltStartEffect(Ref<Transform> nodeItemAllTrans, Vector3 direction);
  static Ref<LightningBoltEx> PlayItemAllLineBoltEffect(Ref<GamePuzzleNode> srcNode, Ref<GamePuzzleNode> targetNode);
  static Ref<LightningBoltEx> PlayPlaneEventShootingEffect(Ref<Transform> src, Ref<Transform> target);
  /// The struck piece glows and wobbles until its animation is removed, so nothing calls back.
  static void PlayItemAllNodeReadyToPopEffect(Ref<GamePuzzleNode> node, const Callback<void()>& completeCallbck = {});
  static void PlayItemAllNodePopEffect(Ref<GamePuzzleNode> node);
  static void PlayItemAllItemReadyToPopEffect(Ref<GamePuzzleNode> node);
  /// A glowing likeness stands in for the piece that a ray has made.
  static void PlayItemAllItemPopEffect(Ref<GamePuzzleNode> node);
  /// Flashes the piece that a colour-all piece would have changed, had a layer not taken the hit.
  static void ShowBlockedChange(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& block);
  static void PlayItemALLALLSwitchAnimation(PuzzleBlockInstance& srcB, PuzzleBlockInstance& dstB, Callback<void()> cb);
  static void PlayItemAllAllPopEffect(Ref<Transform> effectTrans);

  // ---- What has been collected.
  /// The host leaves the board, swells and flies to the target's icon.
  static void PlayNodeDropOutAnimation(Vector3 target, Ref<SceneObject> host, Callback<void()> onComplete, float delay);
  /// The same among the panels; the host is destroyed when it arrives.
  static void PlayLevelTargetAnimation(Vector3 target, Ref<Transform> host, Callback<void()> onComplete);
  /// Above the board, where it throws a shadow.
  static void LiftOffBoard(Ref<SceneObject> host);
  /// In a bow, from where it stands now.
  static Tween FlyToIcon(Ref<Transform> host, Vector3 target);

  // ---- What is thrown. They call back in puzzle time, with the host at the end of its way, and give that way.
  static std::vector<Vector3> PlayWaterDropFlyAnimation(Vector3 target, Ref<Transform> host,
                                                        Callback<void()> onComplete);
  /// In the space of the host's parent.
  static std::vector<Vector3> PlayPaintDropFlyAnimation(Vector3 target, Ref<Transform> host,
                                                        Callback<void()> onComplete);
  static std::vector<Vector3> PlayPopCornFlyAnimation(Vector3 target, Ref<Transform> host, Callback<void()> onComplete);
  /// The curve tells when each point of the path is passed.
  static void PlayCurveAnimation(const Curve& curve, const std::vector<Vector3>& path, float duration,
                                 Ref<Transform> host, Callback<void()> onComplete);

 private:
  /// From the right towards that way.
  static Quaternion Towards(Vector3 way);
  static Ref<LightningBoltEx> PlayBolt(const std::string& name, Ref<Transform> src, Ref<Transform> target);
};
