#pragma once
#include "engine/ui/Control.h"

namespace engine {

// TODO: text, focus and editing come with the first panel that asks the player for words.
class TextInput : public Control {};

}  // namespace engine
