#include "puzzle/play/run/PuzzleMemoryProtector.h"

void PuzzleMemoryProtector::StartCheckLog() { Log::Lines.Add({this, &PuzzleMemoryProtector::CheckLog}); }

void PuzzleMemoryProtector::StopCheckLog() { Log::Lines.Remove({this, &PuzzleMemoryProtector::CheckLog}); }

void PuzzleMemoryProtector::CheckLog(const std::string& condition, const std::string&, LogKind type) {
  if (type != LogKind::Error || condition.find(LOG) == std::string::npos) return;
  Log::Error("HookLog:memoryOverflow CompactParticleSystem will not Decompression");
  MemoryOverflow = true;
}

void PuzzleMemoryProtector::Reset() { MemoryOverflow = false; }
