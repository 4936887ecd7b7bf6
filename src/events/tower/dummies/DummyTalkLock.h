#pragma once

class DummyBase;
class PopBubbleTalking;

/// Lets one resident talk at a time.
class DummyTalkLock : public Tracked {
 public:
  DummyTalkLock(Callback<void(Ref<DummyBase>)> talkAction, Ref<PopBubbleTalking> popBubbleTalking)
      : _talkAction(std::move(talkAction)), _popBubbleTalking(popBubbleTalking) {}

  /// Refused while one talks: then switchOn is called.
  bool OneOnTalk(Ref<DummyBase> dummy, Callback<void()> switchOn);
  void OneExitTalk(Ref<DummyBase> dummy);
  /// A tap has him talk whoever else does.
  void HitOne(Ref<DummyBase> dummy);

  Ref<DummyBase> TalkingOne;

 private:
  void SetNextOne(Ref<DummyBase> dummy);

  Callback<void(Ref<DummyBase>)> _talkAction;
  Ref<PopBubbleTalking> _popBubbleTalking;
};
