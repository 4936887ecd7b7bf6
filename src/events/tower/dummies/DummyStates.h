// The states of a tower resident. States have no data of their own, so all residents share the same instances.
#pragma once

class DummyBase;

class DummyStateBase {
 public:
  // Indices of the states in the weights (`Behaviour`) of the PocketDummyInfo sheet.
  static constexpr int StateIdle = 0;
  static constexpr int StateIdl2 = 1;
  static constexpr int StateWalk = 2;
  static constexpr int StateTalk = 3;
  static constexpr int StateCount = 4;

  virtual ~DummyStateBase() = default;
  virtual void OnEnter(DummyBase&) const {}
  /// Called every frame while the resident is in this state.
  virtual void OnState(DummyBase&) const {}
  virtual void OnExit(DummyBase&) const {}
  virtual const DummyStateBase& GetNextState(DummyBase& dummy) const;
};

/// The state before Init().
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

/// The resident talks. Only one resident can talk at a time.
class DummyStateTalk : public DummyStateBase {
 public:
  static const DummyStateTalk Ins;
  void OnEnter(DummyBase& dummy) const override;
  void OnExit(DummyBase& dummy) const override;
  const DummyStateBase& GetNextState(DummyBase& dummy) const override;
};

/// The resident reacts to a tap, and talks.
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

/// The resident is hidden, until the player has stopped for a few seconds at a floor where the resident lives.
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
