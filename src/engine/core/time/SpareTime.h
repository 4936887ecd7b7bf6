#pragma once
#include "engine/core/time/Routine.h"

namespace engine {

/// A task waits for this before each small step of work that nobody needs in this frame. Such steps run when the frame
/// is drawn, first come first served, for a millisecond less what the frame took above the usual: none in a frame in
/// which much has happened, and always some on a slow device. Not for routines, which have their own place in the
/// frame.
class SpareTime : public Wait {
 public:
  SpareTime() : Wait(For::Operation) {}
  ~SpareTime() override;
  bool Ready() override { return false; }
  bool await_ready() { return Left(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> from) {
    Queue(*from.promise().strand);
    _strand->Suspend(from, *this);
  }

  /// While there is one nobody plays, and all wait for that work: it gets most of each frame.
  struct Hurry {
    Hurry();
    Hurry(const Hurry&) = delete;
    ~Hurry();
  };

  /// Whether it is being spent right now. What others may notice waits for the next frame then.
  static bool Running();

  // The frame's own.
  static void Start();
  static void BeginFrame();
  static void Spend();

 private:
  static bool Left();
  void Queue(Strand& strand);

  Strand* _strand = nullptr;
};

}  // namespace engine
