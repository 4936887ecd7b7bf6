#pragma once
#include "ui/sprites/SpriteRecords.h"

namespace engine {
class SpriteDrawing;
}
namespace Deprecated::Tessel::Construct {
class Facility;
}

/// Creates a child object for each sprite that `info` lists.
class SpriteRepeatRender : public Component {
 public:
  /// Creates the sprites. Only the first call has an effect. Without an earlier call, the component calls this function
  /// in its first frame.
  void GenerateSprite();
  Ref<SpriteDrawing> CreateSpriteRenderer();

  std::optional<SpriteRepeatInfo> info;
  Ref<Deprecated::Tessel::Construct::Facility> facility;

 protected:
  void OnFirstFrame() override;

 private:
  bool IsRecordValid() const;
  void AddSprite(size_t i);
  void AddSubItemsToFacility();
  /// Passes the sprites marked in `inOtherFacilityArray` to `facility`, which shows and hides them with itself.
  void PassOtherFacilitySpritesToFacility();

  std::vector<Ref<SpriteDrawing>> _renderList;
  bool _hasInit = false;
};
