#pragma once
#include <coroutine>
#include <exception>
#include <iterator>
#include <memory>
#include <utility>

/// A generator: a coroutine that yields elements one by one. It is also the iterator over them.
template <class T>
class LazyGenerator {
 public:
  struct promise_type {
    LazyGenerator get_return_object() {
      return LazyGenerator(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(const T& item) {
      current = std::addressof(item);
      return {};
    }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    const T* current = nullptr;  // valid until the next ++
    std::exception_ptr error;
  };

  LazyGenerator(LazyGenerator&& other) noexcept : _routine(std::exchange(other._routine, nullptr)) {}
  ~LazyGenerator() {
    if (_routine) _routine.destroy();
  }
  const T& operator*() const { return *_routine.promise().current; }
  LazyGenerator& operator++() {
    _routine.resume();
    if (_routine.promise().error) std::rethrow_exception(_routine.promise().error);
    return *this;
  }
  bool operator==(std::default_sentinel_t) const { return _routine.done(); }

 private:
  explicit LazyGenerator(std::coroutine_handle<promise_type> routine) : _routine(routine) {}
  std::coroutine_handle<promise_type> _routine;
};

/// A lazy sequence. Each loop over it calls `open` and calculates the elements again.
template <class T, class Open>
class LazySequence {
 public:
  explicit LazySequence(Open open) : _open(std::move(open)) {}
  LazyGenerator<T> begin() const {
    LazyGenerator<T> walk = _open();
    ++walk;
    return walk;
  }
  std::default_sentinel_t end() const { return {}; }

 private:
  Open _open;  // iterators use its captured data, so they must not outlive the sequence
};
