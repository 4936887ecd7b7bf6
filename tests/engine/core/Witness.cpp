/*
 * Each callback ends in Note(), which appends "name step" to a list shared by all witnesses and
 * then runs the plan stored under that same text.
 */
#include "engine/core/Witness.h"

namespace trial {

void Witness::Reset() { Noted.clear(), Plans.Clear(); }

std::string Witness::TakeSteps(std::string_view wanted) {
  std::string all;
  // The exchange empties the list, so steps that `wanted` filters out are gone for later calls,
  // too.
  for (const std::string& step : std::exchange(Noted, {}))
    if (wanted.empty() || wanted.find(step.substr(step.find(' ') + 1)) != wanted.npos)
      all += (all.empty() ? "" : ", ") + step;
  return all;
}

void Witness::Note(const std::string& step) {
  if (Object()) _name = Object()->Name();
  Noted.push_back(_name + " " + step);
  // `plan` is a copy, so a plan may clear Plans while it runs.
  if (auto plan = Plans.Get(Noted.back())) plan(*this);
}

void Witness::OnWake() { Note("wake"); }
void Witness::OnEnabled() { Note("on"); }
void Witness::OnFirstFrame() { Note("first"); }
void Witness::OnFixedStep() { Note("fixed"); }
void Witness::OnFrame() { Note("frame"); }
void Witness::OnLateFrame() { Note("late"); }
void Witness::DrawGui() { Note("gui"); }
void Witness::OnDisabled() { Note("off"); }
void Witness::OnDestroyed() { Note("end"); }
void Witness::OnPause(bool paused) { Note(paused ? "pause" : "return"); }
void Witness::OnFocus(bool focused) { Note(focused ? "focus" : "blur"); }
void Witness::OnQuit() { Note("quit"); }
void Witness::OnSpawned() { Note("spawned"); }

}  // namespace trial
