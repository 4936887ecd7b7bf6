#pragma once
#include "engine/core/objects/Component.h"
#include "engine/draw/DrawList.h"

namespace engine {

class Camera;

/// Something with a place in the one order of all drawing: a drawing of the scene, or a whole canvas. For each camera,
/// what it sees is sorted by sorting order, queue, depth (farther first), drawings before canvases, then age.
class Visual : public Component {
 public:
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }

  virtual bool IsCanvas() const { return false; }

  /// All that are on and active, in no order.
  static const std::vector<Visual*>& All();

 protected:
  friend class Renderer;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual bool SeenBy(const Camera& camera) const;
  virtual int Queue() const { return Material::UsualQueue; }
  virtual void Fill(DrawList& list, const Camera& camera) = 0;

 private:
  AUTHORED int _sortingOrder = 0;
  size_t _place = 0;  // in the list of all
};

}  // namespace engine
