#include "engine/core/Panel.h"

namespace trial {

void Panel::OnWake() { Picked.push_back(Title); }

}  // namespace trial
