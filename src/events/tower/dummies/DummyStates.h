// What a resident of the tower does. States have no memory of their own: all residents share them.
#pragma once

class DummyBase;

class DummyStateBase {
 public:
  // The order of the weights in PocketDummyInfo.
  static constexpr int StateIdle = 0;
  static constexpr int StateIdl2 = 1;
  static constexpr int StateWalk = 2;
  static constexpr int StateTalk = 3;
  static constexpr int StateCount = 4;

  virtual ~DummyStateBase() = default;
  virtual void OnEnter(DummyBase&) const {}
  virtual void OnState(DummyBase&) const {}
  virtual void OnExit(DummyBase&) const {}
  virtual const DummyStateBase& GetNextState(DummyBase& dummy) const;
};

/// Before the first one.
class DummyStateNull : public DummyStateBase {
 public:
  static const DummyStateNull Ins;
};

class DummyStateIdle : public DummyStateBase {
 public:
  static const DummyStateIdle Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnState(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

class DummyStateIdl2 : public DummyStateBase {
 public:
  static const DummyStateIdl2 Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnState(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

class DummyStateWalk : public DummyStateBase {
 public:
  static const DummyStateWalk Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnExit(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

/// To himself, if nobody else is talking.
class DummyStateTalk : public DummyStateBase {
 public:
  static const DummyStateTalk Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnExit(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

/// He answers a tap.
class DummyStateHit1 : public DummyStateBase {
 public:
  static const DummyStateHit1 Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnExit(DummyBase& dummy) const override;
};

class DummyStateFadeOut : public DummyStateBase {
 public:
  static const DummyStateFadeOut Ins;
  void OnEnter(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

/// Unseen, until the tower has come to rest on a floor where he lives.
class DummyStateFading : public DummyStateBase {
 public:
  static const DummyStateFading Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnState(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

class DummyStateFadeIn : public DummyStateBase {
 public:
  static const DummyStateFadeIn Ins;
  void OnEnter(DummyBase& dummy) const override;
};
