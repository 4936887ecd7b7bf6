#include "framework/states/FSMSystem.h"

#include "engine/Engine.h"

#include "framework/states/FSMTransition.h"

namespace {

using namespace MarlowFramework;

struct Step : FSMState {
  Step(int id, std::string& log) : id(id), log(log) {}
  int GetUniqueId() const override { return id; }
  void DoBeforeEntering(IFSMHost* host) override { Note("in", host); }
  void DoBeforeLeaving(IFSMHost* host) override { Note("out", host); }
  void Note(const char* what, IFSMHost* host) {
    log += what + std::to_string(id) + (host ? host->ToString() : "") + " ";
  }
  int id;
  std::string& log;
};

struct Machine : FSMSystem {
  std::string ToString() const override { return "M"; }
  std::string log;
  Step idle{1001, log}, run{1002, log}, twin{1002, log}, stranger{7, log};
  FSMTransition toIdle{1001}, toRun{1002}, toStranger{7}, toNothing{0};
  Machine() { AddState(&idle), AddState(&run), AddState(&twin); }
};

TEST(FSMSystem, SwitchesOnlyAlongMappedTransitions) {
  Machine m;
  EXPECT_EQ(m.CurrentStateID(), 1001);
  EXPECT_FALSE(m.PerformTransition(&m.toRun, &m));
  m.idle.AddTransition(&m.toRun, &m.run);
  m.run.AddTransition(&m.toIdle, &m.idle);
  m.run.AddTransition(&m.toIdle, &m.run);  // no effect: `toIdle` already leads to `idle`
  EXPECT_TRUE(m.PerformTransition(&m.toRun, &m));
  EXPECT_EQ(m.CurrentState(), &m.run);
  EXPECT_TRUE(m.PerformTransition(&m.toIdle, nullptr));
  EXPECT_EQ(m.log, "out1001M in1002M out1002 in1001 ");
  EXPECT_FALSE(m.PerformTransition(&m.toNothing, &m));
  EXPECT_FALSE(m.PerformTransition(InvalidTransition::GetInvalidTransitionInstance(), &m));
}

TEST(FSMSystem, EmptyMachineRefusesTransitions) {
  FSMSystem empty;
  FSMTransition way{1001};
  EXPECT_FALSE(empty.PerformTransition(&way, nullptr));
}

TEST(FSMSystem, AStateOutsideTheMachineIsNotEntered) {
  Machine m;
  m.idle.AddTransition(&m.toStranger, &m.stranger);
  EXPECT_FALSE(m.PerformTransition(&m.toStranger, &m));
  EXPECT_EQ(m.CurrentState(), &m.idle);
  EXPECT_EQ(m.CurrentStateID(), 7);
  EXPECT_EQ(m.log, "");
  m.DeleteState(1001);
  EXPECT_EQ(m.CurrentState(), &m.idle);
}

class FSMLines : public EngineTest {};

TEST_F(FSMLines, MissingTransitionIsLogged) {
  Machine m;
  m.idle.DeleteTransition(&m.toRun);
  EXPECT_TRUE(TakeLogged("The transition id does not exist!"));
  m.idle.DeleteTransition(nullptr);
  EXPECT_TRUE(TakeLogged("Transition is invalid"));
  EXPECT_EQ(m.idle.GetNextState(nullptr), InvalidState::GetInvalidState());
  EXPECT_TRUE(TakeLogged("Input transition is invalid!"));
}

}  // namespace
