/*
 * Tests the event bus by letting listeners append their names to one string, which then shows who
 * was called and in which order. All tests share the single bus instance, so the fixture clears it
 * at the end of each test.
 */
#include "framework/MarlowEventManager.h"

#include <gtest/gtest.h>

namespace {

using namespace MarlowFramework;

struct DoorEvent : MarlowGameEvent {
  int number = 0;
};
// Derives from DoorEvent so that a test can tell the class of the object from the class named in
// the call.
struct HeavyDoorEvent : DoorEvent {};

class Hall : public Tracked {
 public:
  explicit Hall(std::string name, std::string* heard) : _name(std::move(name)), _heard(heard) {}
  // Builds a new callback on every call. Joining twice and leaving work only because the bus
  // compares callbacks by object and method.
  void Join() { Bus().AddListener<DoorEvent>({this, &Hall::OnDoor}, false); }
  void Leave() { Bus().RemoveListener<DoorEvent>({this, &Hall::OnDoor}); }
  static MarlowEventManager& Bus() { return *MarlowEventManager::instance(); }
  std::function<void()> act = [] {};

 private:
  void OnDoor(const DoorEvent&) {
    *_heard += _name;
    // Runs after the name is recorded, so a hall that throws or leaves here still shows up in the
    // string.
    act();
  }
  std::string _name;
  std::string* _heard;
};

struct Greeter : Tracked {
  virtual void OnDoor(const DoorEvent&) { ++greeted; }
  int greeted = 0;
};
struct Porter : Greeter {
  // Adds no behaviour; it gives the same listener a second spelling, &Porter::OnDoor.
  void OnDoor(const DoorEvent& e) override { Greeter::OnDoor(e); }
};

class EventBus : public testing::Test {
 protected:
  ~EventBus() override { bus.Clear(); }
  std::string Raise() {
    heard.clear();
    bus.Raise(DoorEvent());
    return heard;
  }
  MarlowEventManager& bus = *MarlowEventManager::instance();
  // Declared before the halls, which keep a pointer to it, so it is destroyed after them.
  std::string heard;
  Hall a{"a", &heard}, b{"b", &heard}, c{"c", &heard};
};

TEST_F(EventBus, ListenersAreCalledInSubscriptionOrderUntilRemoved) {
  // The second Join of a neither adds a call nor moves it behind c.
  a.Join(), b.Join(), c.Join(), a.Join();
  EXPECT_EQ(Raise(), "abc");
  b.Leave(), b.Leave();
  EXPECT_EQ(Raise(), "ac");
  a.Leave(), c.Leave(), b.Join();
  EXPECT_EQ(Raise(), "b");
}

TEST_F(EventBus, ListenerChangesDuringRaiseApplyToNextRaise) {
  a.Join(), b.Join();
  // Removes b before its turn, yet b is still heard: a raise keeps to the listeners it began with.
  a.act = [&] { a.Leave(), b.Leave(), c.Join(); };
  EXPECT_EQ(Raise(), "ab");
  EXPECT_EQ(Raise(), "c");
}

TEST_F(EventBus, ListenerIsSameThroughBaseOrDerivedClass) {
  Porter porter;
  Greeter* greeter = &porter;
  MarlowEventManager::Listen(greeter, &Greeter::OnDoor);
  MarlowEventManager::Listen(&porter, &Porter::OnDoor);
  Raise();
  EXPECT_EQ(porter.greeted, 1);
  MarlowEventManager::StopListening(&porter, &Porter::OnDoor);
  Raise();
  EXPECT_EQ(porter.greeted, 1);
}

TEST_F(EventBus, EventReachesListenersOfOneClassOnly) {
  auto hear = [&](const char* name) { return [this, name](auto&) { heard += name; }; };
  bus.AddListener<DoorEvent>(hear("door"));
  bus.AddListener<HeavyDoorEvent>(hear("heavy"));
  HeavyDoorEvent heavy;
  const MarlowGameEvent& untyped = heavy;
  // The first raise uses the class HeavyDoorEvent, the second the class named in the call, giving
  // "door". The third knows only the base class and must go by the actual object, giving "heavy"
  // again.
  bus.Raise(heavy), bus.Raise<DoorEvent>(heavy), bus.Raise(untyped);
  EXPECT_EQ(heard, "heavydoorheavy");
}

TEST_F(EventBus, ExclusiveListenerReplacesEarlierListeners) {
  a.Join(), b.Join();
  bus.AddListener<DoorEvent>({[&](const DoorEvent&) { heard += "x"; }}, true);
  // This Join has no effect while a has not left since its first one. After the Leave below, a new
  // Join counts and a is called behind x.
  a.Join();
  EXPECT_EQ(Raise(), "x");
  a.Leave(), a.Join();
  EXPECT_EQ(Raise(), "xa");
}

TEST_F(EventBus, ListenerErrorIsReportedAndOtherListenersRun) {
  a.Join(), b.Join();
  a.act = [] { throw std::runtime_error("jammed"); };
  std::string reported;
  Callback<void(const std::string&, const std::string&, const std::string&)> listener =
      [&](auto&, auto& reason, auto&) { reported += reason; };
  Application::Errors.Add(listener);
  EXPECT_EQ(Raise(), "ab");
  // The listener writes to a local string, so it must be gone before the test returns.
  Application::Errors.Remove(listener);
  EXPECT_EQ(reported, "jammed");
}

TEST_F(EventBus, DestroyedListenerIsRemoved) {
  {
    Hall passing("p", &heard);
    passing.Join();
  }
  EXPECT_EQ(Raise(), "");
  b.Join();
  EXPECT_EQ(Raise(), "b");
}

}  // namespace
