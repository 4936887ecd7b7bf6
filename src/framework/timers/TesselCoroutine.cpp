#include "framework/timers/TesselCoroutine.h"

#include "framework/timers/PuzzleTimer.h"

TesselCoroutine::~TesselCoroutine() {
  for (RunTable* table : {&_pendingAddList, &_list})
    for (auto [number, routine] : *table) routine.Stop();
}

TesselCoroutineIndex TesselCoroutine::StartCoroutine(Routine itor) {
  _currentTime = PuzzleTimer::time();
  Running routine(std::move(itor), this);
  int number = ++_lastNumber;
  if (!routine.Done()) _pendingAddList.Set(number, routine);
  return {number};
}

void TesselCoroutine::StopCoroutine(TesselCoroutineIndex index) {
  Remove(_pendingAddList, index.Number);
  if (_list.Has(index.Number)) _pendingStopList.push_back(index.Number);
}

void TesselCoroutine::Destroy() {
  _ended = true;
  SimpleSingleton::Destroy();
}

void TesselCoroutine::Update(double currentTime) {
  _currentTime = currentTime;
  PushPendingToList();
  RemovePendingStop();
  for (auto [number, routine] : _list) {
    if (_ended) return;  // the previous coroutine has ended the level
    if (ExecuteForOneStep(routine, currentTime)) _finishedList.push_back(number);
  }
  for (int number : _finishedList) _list.Remove(number);
  _finishedList.clear();
}

bool TesselCoroutine::ExecuteForOneStep(const Running& routine, double currentTime) {
  _currentTime = currentTime;
  routine.Step();
  return routine.Done();
}

void TesselCoroutine::PushPendingToList() {
  for (auto [number, routine] : _pendingAddList) _list.Set(number, routine);
  _pendingAddList.Clear();
}

void TesselCoroutine::RemovePendingStop() {
  // Loops by index, because stopping a coroutine may stop others and so extend the list.
  for (size_t at = 0; at < _pendingStopList.size(); ++at) Remove(_list, _pendingStopList[at]);
  _pendingStopList.clear();
}

void TesselCoroutine::Remove(RunTable& list, int number) {
  if (Running* routine = list.Find(number)) {
    routine->Stop();
    list.Remove(number);
  }
}

void TesselCoroutine::StartTiming(Wait& wait) { wait.due = _currentTime + wait.Length(); }

bool TesselCoroutine::IsOver(Wait& wait) {
  switch (wait.What()) {
    case Wait::For::Seconds:
      return _currentTime >= wait.due;
    case Wait::For::RealSeconds:
    case Wait::For::Frame:
    case Wait::For::FixedStep:
    case Wait::For::FrameEnd:
      return true;
    default:
      return wait.Ready();
  }
}
