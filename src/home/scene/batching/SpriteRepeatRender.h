#pragma once
#include "ui/sprites/SpriteRecords.h"

namespace engine {
class SpriteDrawing;
}
namespace Deprecated::Tessel::Construct {
class Facility;
}

/// Expands its record into a child for each sprite.
class SpriteRepeatRender : public Component {
 public:
  /// Once; at the first frame unless somebody asks earlier.
  void GenerateSprite();
  Ref<SpriteDrawing> CreateSpriteRenderer();

  std::optional<SpriteRepeatInfo> info;
  Ref<Deprecated::Tessel::Construct::Facility> facility;

 protected:
  void OnFirstFrame() override;

 private:
  bool RecordFits() const;
  void AddSprite(size_t i);
  void HandOverSubItems();
  void HandOverOtherSprites();

  std::vector<Ref<SpriteDrawing>> _renderList;
  bool _hasInit = false;
};
