#pragma once
#include "engine/core/objects/Component.h"
#include "engine/draw/DrawList.h"

namespace engine {

class Camera;

/// Something that cameras draw: a drawing in the scene, or a whole canvas of the UI. Visuals are sorted by sorting
/// order, then by queue, depth (the farthest first), kind (canvases last) and age (the oldest first).
class Visual : public Component {
 public:
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }

  virtual bool IsCanvas() const { return false; }

  /// Returns all active visuals, in no particular order.
  static const std::vector<Visual*>& All();

 protected:
  friend class Renderer;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual bool ShouldBeDrawnBy(const Camera& camera) const;
  virtual int Queue() const { return Material::DefaultQueue; }
  virtual void Fill(DrawList& list, const Camera& camera) = 0;

 private:
  AUTHORED int _sortingOrder = 0;
  size_t _index = 0;  // index in the list of All()
};

}  // namespace engine
