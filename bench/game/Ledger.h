#pragma once
#include <cstddef>
#include <cstdint>
#include <cstdio>

/// Records all memory blocks that the process holds, with their sizes and the call stacks of their allocations. This
/// costs time and memory, so it only starts when StartRecording() is called.
namespace ledger {

struct Holding {
  int64_t bytes = 0, blocks = 0;
};

void StartRecording();
void RecordAllocation(void* block, size_t bytes);
void RecordFree(void* block);

Holding Held();
/// Returns how much memory was allocated during calls of this function and has not been freed. The function must be
/// exported.
Holding HeldBy(const void* function);
/// Writes each call stack whose memory has changed since the last call of this function.
void WriteChanges(FILE* to);

}  // namespace ledger
