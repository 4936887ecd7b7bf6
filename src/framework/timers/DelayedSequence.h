#pragma once
#include <coroutine>
#include <exception>
#include <iterator>
#include <memory>
#include <utility>

/// One walk over elements that are made as they are asked for, written as a coroutine that yields them.
template <class T>
class DelayedWalk {
 public:
  struct promise_type {
    DelayedWalk get_return_object() { return DelayedWalk(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(const T& item) {
      current = std::addressof(item);
      return {};
    }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    const T* current = nullptr;  // lives until the walk goes on
    std::exception_ptr error;
  };

  DelayedWalk(DelayedWalk&& other) noexcept : _routine(std::exchange(other._routine, nullptr)) {}
  ~DelayedWalk() {
    if (_routine) _routine.destroy();
  }
  const T& operator*() const { return *_routine.promise().current; }
  DelayedWalk& operator++() {
    _routine.resume();
    if (_routine.promise().error) std::rethrow_exception(_routine.promise().error);
    return *this;
  }
  bool operator==(std::default_sentinel_t) const { return _routine.done(); }

 private:
  explicit DelayedWalk(std::coroutine_handle<promise_type> routine) : _routine(routine) {}
  std::coroutine_handle<promise_type> _routine;
};

/// Elements that are worked out only while they are walked, and anew in each walk. Open starts one.
template <class T, class Open>
class DelayedSequence {
 public:
  explicit DelayedSequence(Open open) : _open(std::move(open)) {}
  DelayedWalk<T> begin() const {
    DelayedWalk<T> walk = _open();
    ++walk;
    return walk;
  }
  std::default_sentinel_t end() const { return {}; }

 private:
  Open _open;  // the walks read from it, so they end with the sequence
};
