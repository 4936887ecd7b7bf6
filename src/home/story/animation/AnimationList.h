#pragma once
#include "home/story/animation/AnimationItem.h"

class AnimationStateInfoData;
class AnimationStateInfoSheet;

/// The animations that a person has still to play. Asked for one, it adds what the state sheet wants before it: the way
/// out of the last pose, and the way into the new one.
class AnimationList {
 public:
  static constexpr const char* IDLE_ANIM = "zhanli";

  static bool IsTurn(const std::string& name);

  void Init();
  void Reset();
  PROPERTY int Count() const;
  bool Has(const std::string& name) const;

  void Enqueue(const std::string& name);
  /// Whatever pose the person was in is forgotten.
  void EnqueueReverseAnim(const std::string& name);
  /// None when it is empty. With the flag, the pose that the item enters will be left backwards.
  Shared<AnimationItem> Dequeue(bool addReverseToList);
  /// What fits the pose when nothing else is to do.
  Shared<AnimationItem> GetIdleAnim() const;

  void ReEnqueueAutoReverseAnim(const AnimationItem& item);
  void PushReverseAnimIfHas(const AnimationStateInfoData& row);

 private:
  /// An empty one for an animation that needs nothing.
  const AnimationStateInfoData& RowOf(const std::string& name) const;
  void LeavePosesBut(const std::string& required);
  void EnqueueAnimInternal(const std::string& name, bool isReverse, const std::string& reverseAnim = "");

  Shared<const AnimationStateInfoSheet> _sheet;
  std::vector<Shared<AnimationItem>> _pending;
  std::vector<std::string> _reverseStack;
  std::string _lastRequired;
  std::string _lastLoop;
};
