#include "Ledger.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <link.h>

#include <array>
#include <atomic>
#include <map>
#include <mutex>
#include <unordered_map>

namespace ledger {
namespace {

using Stack = std::array<void*, 16>;

struct Account {
  Holding now, written;
};
struct Block {
  Account* account;
  int64_t bytes;
};
struct Books {
  std::mutex lock;
  std::map<Stack, Account> accounts;
  std::unordered_map<void*, Block> blocks;
};

std::atomic<Books*> books = nullptr;
// True while this file's own code allocates memory. These allocations are not recorded.
thread_local bool inside = false;

template <class F>
void LockAndRunIfRecording(F work) {
  if (!books || inside) return;
  inside = true;
  {
    std::lock_guard hold(books.load()->lock);
    work(*books);
  }
  inside = false;
}

template <class F>
Holding SumWhere(F matches) {
  Holding all;
  LockAndRunIfRecording([&](Books& open) {
    for (const auto& [stack, account] : open.accounts)
      if (matches(stack)) all.bytes += account.now.bytes, all.blocks += account.now.blocks;
  });
  return all;
}

}  // namespace

void StartRecording() {
  Stack stack;
  backtrace(stack.data(), stack.size());  // the first call loads a library, so do that before recording starts
  books = new Books;
}

void RecordAllocation(void* block, size_t bytes) {
  LockAndRunIfRecording([&](Books& open) {
    Stack stack{};
    backtrace(stack.data(), stack.size());
    Account& account = open.accounts[stack];
    account.now.bytes += bytes, ++account.now.blocks;
    open.blocks[block] = {&account, static_cast<int64_t>(bytes)};
  });
}

void RecordFree(void* block) {
  LockAndRunIfRecording([&](Books& open) {
    auto entry = open.blocks.extract(block);
    if (!entry) return;
    Holding& now = entry.mapped().account->now;
    now.bytes -= entry.mapped().bytes, --now.blocks;
  });
}

Holding Held() {
  return SumWhere([](const Stack&) { return true; });
}

Holding HeldBy(const void* function) {
  Dl_info place;
  void* symbol = nullptr;
  if (!books || !dladdr1(function, &place, &symbol, RTLD_DL_SYMENT) || !symbol) return {};
  const auto first = reinterpret_cast<uintptr_t>(function), size = static_cast<ElfW(Sym)*>(symbol)->st_size;
  return SumWhere([=](const Stack& stack) {
    return std::ranges::any_of(stack, [=](void* step) { return reinterpret_cast<uintptr_t>(step) - first < size; });
  });
}

void WriteChanges(FILE* to) {
  LockAndRunIfRecording([&](Books& open) {
    for (auto& [stack, account] : open.accounts) {
      const Holding now = account.now, before = std::exchange(account.written, now);
      if (now.bytes == before.bytes && now.blocks == before.blocks) continue;
      fprintf(to, "\n%+ld bytes, %+ld blocks\n", now.bytes - before.bytes, now.blocks - before.blocks);
      fflush(to);
      backtrace_symbols_fd(stack.data(), std::ranges::find(stack, nullptr) - stack.begin(), fileno(to));
    }
  });
}

}  // namespace ledger
