#include "engine/ui/Keys.h"

namespace engine {
namespace {

struct State {
  bool held = false, down = false, up = false;  // in the current frame: the key is held, was pressed, was released
  bool pressed = false, released = false;       // since the last Step(): the key was pressed, was released
  bool now = false;                             // true if the key was last reported as down
};
State keys[static_cast<int>(Key::Count)];
bool ignoresKeys = false;
State& StateOf(Key key) { return keys[static_cast<int>(key)]; }

}  // namespace

bool Keys::WasPressed(Key key) { return StateOf(key).down; }
bool Keys::Held(Key key) { return StateOf(key).held; }
bool Keys::WasReleased(Key key) { return StateOf(key).up; }
void Keys::Feed(Key key, bool down) {
  if (std::exchange(StateOf(key).now, down) != down) (down ? StateOf(key).pressed : StateOf(key).released) = true;
}

void Keys::SetIgnored(bool ignored) { ignoresKeys = ignored; }

void Keys::Step() {
  for (State& key : keys) {
    key.down = key.pressed && !ignoresKeys;
    key.up = key.released && !ignoresKeys;
    key.held = key.now && !ignoresKeys;
    key.pressed = key.released = false;
  }
}

}  // namespace engine
