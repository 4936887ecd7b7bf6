#pragma once
#include <string>
#include <vector>

#include "engine/motion/Clip.h"
#include "engine/motion/StateListener.h"

namespace engine {

/// Names a state; 0 means that none has started. The short name and "Base Layer." + name give the same.
using StateKey = int;
StateKey StateKeyOf(std::string_view name);

struct ClipState {
  std::string name;
  StateKey key = 0;
  Asset<Clip> clip;
  std::vector<Asset<Clip>> blend;               // take over from the clip one by one while "Blend" goes from 0 to 1
  bool paced = false;                           // runs by "MoveScale"
  std::vector<Asset<StateListener>> listeners;  // "listeners": the paths of their records
  bool loops = false;
  int next = -1;        // the state that follows at the clip's end
  std::vector<int> on;  // the state that follows each trigger, or -1
};

/// The states that an animator can be in, and the ways between them.
class Controller : public Tracked {
 public:
  /// { "states": [{ "name": "Closed", "clip": "Clips/ChestClosed", "on": { "Open": "Opening" } },
  ///              { "name": "Opening", "clip": "Clips/ChestOpening", "loop": false, "next": "Closed" }] }
  /// A state may have "blend": [clips] beside its own, and "paced": true.
  /// The first state is the one to begin with. Without a loop flag, the clip's counts. Throws JsonError.
  static Asset<Controller> Read(std::string name, const Json& json);

  const std::string& Name() const { return _name; }
  const std::vector<ClipState>& States() const { return _states; }
  const std::vector<std::string>& Triggers() const { return _triggers; }
  /// -1 when there is none.
  int StateAt(StateKey key) const;

 private:
  int IndexOf(const Json& state) const;
  size_t AddTrigger(const std::string& name);

  std::string _name;
  std::vector<ClipState> _states;
  std::vector<std::string> _triggers;
};

}  // namespace engine
