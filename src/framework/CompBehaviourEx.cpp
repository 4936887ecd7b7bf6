#include "framework/CompBehaviourEx.h"

#include "engine/ui/Keys.h"

bool CompBehaviourEx::IsAndroidHomePressed() { return Keys::GoneDown(Key::Home); }

bool CompBehaviourEx::IsAndroidReturnPressed() { return Keys::GoneDown(Key::Back); }
