#include "framework/CompBehaviourEx.h"

#include "engine/ui/Keys.h"

bool CompBehaviourEx::IsAndroidHomePressed() { return Keys::WasPressed(Key::Home); }

bool CompBehaviourEx::IsAndroidReturnPressed() { return Keys::WasPressed(Key::Back); }
