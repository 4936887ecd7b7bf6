#pragma once
#include "engine/draw/Visual.h"

namespace engine {

/// A component that shows something in the scene, with a material for each of its slots.
class Drawing : public Visual {
 public:
  static constexpr int EverySlot = -1;

  int SlotCount() const { return static_cast<int>(_materials.size()); }
  /// None: the slot is not drawn.
  Asset<Material> SharedMaterial(int slot = 0) const;
  void SetSharedMaterial(Asset<Material> material, int slot = 0);
  /// Copies at the first call, so that nobody else changes along.
  Asset<Material> OwnMaterial(int slot = 0);
  /// A copy, to read and extend.
  DrawValues Values(int slot = EverySlot) const;
  /// Lie over the material for this drawing or slot alone; an empty block clears.
  void SetValues(const DrawValues& values, int slot = EverySlot);

 protected:
  int Queue() const override;
  /// What the slot is drawn with.
  Paint PaintOf(int slot, const Texture* picture = nullptr) const;

 private:
  AUTHORED std::vector<Asset<Material>> _materials{1};
  std::vector<uint8_t> _copied;
  std::vector<DrawValues> _slotValues;
  DrawValues _values;
};

}  // namespace engine
