#pragma once
#include "engine/ui/Pointers.h"
#include "framework/RuntimeSingleton.h"
#include "puzzle/play/input/LevelInspectorEventDefine.h"

namespace engine {
class Image;
class Sequence;
}  // namespace engine

/// The C++ part of the bars around the board: handles clicks on them, and knows the positions to which collected pieces
/// and rewards fly. The other part is the script "LevelInspector". A level can also run without the bars.
class LevelInspectorManager : public RuntimeSingleton<LevelInspectorManager>, public PointerListener {
 public:
  /// Activates a power, so that the next tap on the board uses the power. If a power is already active, deactivates it.
  /// Doesn't check whether the player owns the power.
  void OnPowerClick(PuzzlePowerType type);
  /// While `shown` is true, an invisible area over the whole screen catches all taps.
  void UpdateClickMask(bool shown);
  /// Shows the icon of the extra moves, which then flies to the move counter.
  void PlayPlusStepEffect(Callback<void()> onFinish);

  // ---- These functions also work if there are no bars.
  static void MaskClicks(bool masked);
  /// Returns the world position of the target's icon, or the origin if there are no bars.
  static Vector3 TargetIconPosition(int index);
  /// Raises a script event with the number of these items that the player owns.
  static void RaiseItemCountEvent(const std::string& event, int itemId);

  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  std::vector<Ref<Transform>> LevelTargetsPos;
  Ref<Transform> StepLeftText;  // the move counter; has the clips "AddMoveScale1" and "AddMoveScale2"
  Ref<Transform> LastBonusCoinEndPos;
  std::vector<Ref<Transform>> ItemButtonAnchors;  // this list and ItemButtonList are indexed by PuzzlePowerType
  std::vector<Ref<Transform>> ItemButtonList;
  Ref<Transform> leftBar;
  Ref<Transform> HighlightNode;  // parent of the active power's button
  Ref<SceneObject> clickMask;
  Ref<Image> ImgPlusStepItem;
  Ref<Transform> FX_Move;
  Ref<Transform> FX_MoveHit;

 protected:
  void OnWake() override;

 private:
  /// Does nothing, but scripts can override it.
  void DoPowerUseDone(const LevelInspectorEventDefine::UsePowerDoneEvent&) {}
  /// Adds the animation with which the icon of the extra moves appears.
  void ScalePopEnterShow(Sequence& sequence);
  void PlayPlusStepLanding(Vector3 home, const Callback<void()>& onFinish);

  bool _surplusLogged = false;
};
