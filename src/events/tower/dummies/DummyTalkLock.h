#pragma once

class DummyBase;
class PopBubbleTalking;

/// Makes sure that only one resident talks at a time.
class DummyTalkLock : public Tracked {
 public:
  DummyTalkLock(Callback<void(Ref<DummyBase>)> talkAction, Ref<PopBubbleTalking> popBubbleTalking)
      : _talkAction(std::move(talkAction)), _popBubbleTalking(popBubbleTalking) {}

  /// Lets the resident talk. If another resident is already talking, calls `switchOn` and returns false instead.
  bool OneOnTalk(Ref<DummyBase> dummy, Callback<void()> switchOn);
  void OneExitTalk(Ref<DummyBase> dummy);
  /// Lets a tapped resident talk at once, even if another resident is talking.
  void HitOne(Ref<DummyBase> dummy);

  Ref<DummyBase> TalkingOne;

 private:
  void SetNextOne(Ref<DummyBase> dummy);

  Callback<void(Ref<DummyBase>)> _talkAction;
  Ref<PopBubbleTalking> _popBubbleTalking;
};
