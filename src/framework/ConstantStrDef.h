#pragma once

struct ConstantStrDef {
  static constexpr const char* IOSAPPID = "0000000000";  // placeholder until the store assigns an app id
};
