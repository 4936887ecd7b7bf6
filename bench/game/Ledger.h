#pragma once
#include <cstddef>
#include <cstdint>
#include <cstdio>

/// Every block that any thread holds, with the size that was asked for and the stack that asked. It costs time and
/// memory, so it is kept only from the call of Open on.
namespace ledger {

struct Holding {
  int64_t bytes = 0, blocks = 0;
};

void Open();
void Enter(void* block, size_t bytes);
void Strike(void* block);

Holding Held();
/// The part of it that was asked for inside this exported function.
Holding HeldBy(const void* function);
/// Writes each stack whose holding has changed since the last call.
void WriteChanges(FILE* to);

}  // namespace ledger
