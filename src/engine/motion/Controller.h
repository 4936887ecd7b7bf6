#pragma once
#include <string>
#include <vector>

#include "engine/motion/Clip.h"
#include "engine/motion/StateListener.h"

namespace engine {

/// Hash of a state's name, or 0 if no state has started. A name with and without "Base Layer." in front has the same
/// key.
using StateKey = int;
StateKey StateKeyOf(std::string_view name);

struct ClipState {
  std::string name;
  StateKey key = 0;
  Asset<Clip> clip;
  /// More clips that are mixed with the first one. The animator's number "Blend" selects the mix: 0 is `clip` alone, 1
  /// is the last clip of this list alone.
  std::vector<Asset<Clip>> blend;
  bool paced = false;                           // its speed is multiplied by the animator's "MoveScale"
  std::vector<Asset<StateListener>> listeners;  // called when the state starts
  bool loops = false;
  int next = -1;        // index of the state that follows at the clip's end, or -1
  std::vector<int> on;  // for each trigger, the index of the state that follows, or -1
};

/// The states of an animator, and the transitions between them.
class Controller : public Tracked {
 public:
  /// Reads a file such as:
  /// { "states": [{ "name": "Closed", "clip": "Clips/ChestClosed", "on": { "Open": "Opening" } },
  ///              { "name": "Opening", "clip": "Clips/ChestOpening", "loop": false, "next": "Closed" }] }
  /// "on" contains the triggers, each with the state that it leads to. A state may also have "blend": [clips],
  /// "listeners": [paths of StateListeners], which are called when the state starts, and "paced": true, which
  /// multiplies the speed by the animator's "MoveScale". The animator starts in the first state. Without "loop", the
  /// clip's own flag is used. Throws JsonError.
  static Asset<Controller> Read(std::string name, const Json& json);

  const std::string& Name() const { return _name; }
  const std::vector<ClipState>& States() const { return _states; }
  const std::vector<std::string>& Triggers() const { return _triggers; }
  /// Returns the state's index, or -1 if there is none.
  int StateIndexOf(StateKey key) const;

 private:
  int StateIndexOrThrow(const Json& state) const;
  size_t FindOrAddTrigger(const std::string& name);

  std::string _name;
  std::vector<ClipState> _states;
  std::vector<std::string> _triggers;
};

}  // namespace engine
