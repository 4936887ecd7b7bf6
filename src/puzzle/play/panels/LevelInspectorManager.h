#pragma once
#include "engine/ui/Pointers.h"
#include "framework/RuntimeSingleton.h"
#include "puzzle/play/input/LevelInspectorEventDefine.h"

namespace engine {
class Image;
class Sequence;
}  // namespace engine

/// The compiled side of the bars around the board: where things fly to, and what a press on them means. Their script
/// is "LevelInspector". A level also plays without them.
class LevelInspectorManager : public RuntimeSingleton<LevelInspectorManager>, public TakesPointer {
 public:
  /// Arms the power, or puts the armed one away. It does not ask for the stock.
  void OnPowerClick(PuzzlePowerType type);
  void UpdateClickMask(bool shown);
  /// The sign of extra moves appears and flies to their counter.
  void PlayPlusStepEffect(Callback<void()> onFinish);

  // ---- Whether there are bars or not.
  static void MaskClicks(bool masked);
  /// Where that target's icon stands in the world; without bars, the origin.
  static Vector3 TargetPosition(int index);
  /// Fires the script event with the player's stock of the item.
  static void TellStock(const std::string& event, int itemId);

  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  std::vector<Ref<Transform>> LevelTargetsPos;
  Ref<Transform> StepLeftText;  // has the clips "AddMoveScale1" and "AddMoveScale2"
  Ref<Transform> LastBonusCoinEndPos;
  std::vector<Ref<Transform>> ItemButtonAnchors;  // both by PuzzlePowerType
  std::vector<Ref<Transform>> ItemButtonList;
  Ref<Transform> leftBar;
  Ref<Transform> HighlightNode;  // holds the button of the armed power
  Ref<SceneObject> clickMask;
  Ref<Image> ImgPlusStepItem;
  Ref<Transform> FX_Move;
  Ref<Transform> FX_MoveHit;

 protected:
  void OnWake() override;

 private:
  /// Does nothing until a script takes its place.
  void DoPowerUseDone(const LevelInspectorEventDefine::UsePowerDoneEvent&) {}
  void ScalePopEnterShow(Sequence& sequence);
  void LandPlusStep(Vector3 home, const Callback<void()>& onFinish);

  bool _toldOfSurplus = false;
};
