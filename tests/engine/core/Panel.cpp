/*
 * Records every panel that wakes in static lists, including which of its references and prizes
 * were already set by then.
 */
#include "engine/core/Panel.h"

namespace trial {

void Panel::OnWake() {
  Picked.push_back(Title);
  Woken.push_back(Title + ":");
  if (Other) Woken.back() += " " + Other->Title;
  if (Target) Woken.back() += " " + Target->Name();
  if (!Prizes.empty()) Woken.back() += ", " + Prizes.back().Name;
  for (auto [key, prize] : Shelf) Woken.back() += ", " + prize.Name;
}

}  // namespace trial
