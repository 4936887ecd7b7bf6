#pragma once

namespace engine {

/// Soft evening light behind everything. Needs the window's drawing device.
class Backdrop {
 public:
  Backdrop();
  Backdrop(const Backdrop&) = delete;
  ~Backdrop();
  void Draw() const;

 private:
  unsigned _program = 0;
};

}  // namespace engine
