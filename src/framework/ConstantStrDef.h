#pragma once

struct ConstantStrDef {
  static constexpr const char* IOSAPPID = "0000000000";  // until the store has given the game its number
};
