/*
 * Remembers who is talking and tells the speech bubble about each change.
 */
#include "events/tower/dummies/DummyTalkLock.h"

#include "events/tower/dummies/DummyBase.h"
#include "events/tower/dummies/PopBubbleTalking.h"

bool DummyTalkLock::OneOnTalk(Ref<DummyBase> dummy, Callback<void()> switchOn) {
  if (TalkingOne) {
    switchOn();
    return false;
  }
  SetNextOne(dummy);
  return true;
}

void DummyTalkLock::OneExitTalk(Ref<DummyBase> dummy) {
  // Someone who no longer holds the lock must not clear the new talker or close their bubble.
  if (TalkingOne != dummy) return;
  TalkingOne = nullptr;
  _popBubbleTalking->OnOneQuit();
}

void DummyTalkLock::HitOne(Ref<DummyBase> dummy) {
  // The others stop first, while TalkingOne still names the old talker. After SetNextOne(), their
  // exit would be ignored and the bubble wouldn't fade out.
  _talkAction(dummy);
  SetNextOne(dummy);
}

void DummyTalkLock::SetNextOne(Ref<DummyBase> dummy) {
  TalkingOne = dummy;
  _popBubbleTalking->SetNextOne(dummy);
}
