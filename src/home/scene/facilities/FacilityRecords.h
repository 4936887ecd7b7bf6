#pragma once
#include "engine/core/OwnedRecord.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/night/NightBrightField.h"

// The data that facilities are built from. There are thousands of these records, so their fields have one-letter names
// to keep the files small.

class SubAtlasFacilityItem;

class TransformData {
 public:
  PROPERTY Vector3 LocalPosition() const { return b; }
  PROPERTY Vector3 LocalEulerAngles() const { return c; }
  PROPERTY Vector3 LocalScale() const { return d; }
  void CopyTo(Ref<Transform> transform) const;

  Vector3 b;
  Vector3 c;
  Vector3 d{1, 1, 1};
};

/// The transform of a facility, and its place in the object tree.
class TransformTreeNode : public TransformData {
 public:
  PROPERTY const std::string& Identifier() const { return a; }
  PROPERTY const std::vector<std::string>& Children() const { return e; }
  /// The parent's identifier. Empty if the parent is the region.
  PROPERTY const std::string& Parent() const { return f; }

  std::string a;
  std::vector<std::string> e;
  std::string f;
};

class PolygonColliderData {
 public:
  PROPERTY Vector2 Offset() const { return a; }
  /// The points of all paths of the polygon, one path after the other.
  PROPERTY const std::vector<Vector2>& Points() const { return b; }
  PROPERTY const std::vector<uint8_t>& PathLengths() const { return c; }
  void CopyTo(Ref<PolygonCollider> collider) const;

  Vector2 a;
  std::vector<Vector2> b;
  std::vector<uint8_t> c;
};

/// A sprite that is drawn in one or more places.
class SpriteRendererData {
 public:
  PROPERTY const std::string& SpriteName() const { return a; }
  PROPERTY const std::string& SpecialName() const { return b; }
  PROPERTY uint8_t SortingOrder() const { return c; }
  PROPERTY bool FlipX() const { return d; }
  PROPERTY const std::vector<TransformData>& TransformList() const { return e; }
  /// For each place where the sprite is drawn: the number to append to SpecialName(), or -1 for no number.
  PROPERTY const std::vector<int>& SpecialIds() const { return f; }
  void CopyTo(Ref<SpriteDrawing> renderer, int place, bool loadSprite) const;
  void CopyTo(Ref<SubAtlasFacilityItem> facilityItem, int place) const;

  std::string a;
  std::string b;
  uint8_t c = 0;
  bool d = false;
  std::vector<TransformData> e;
  std::vector<int> f;
};

/// The data of one facility. Each subclass of FacilityBase has its own record type, derived from this one.
class FacilityRemodelData : public OwnedRecord {
 public:
  /// Creates the facility, but doesn't add it to the object tree. Returns null if the type can't be built from data.
  virtual Ref<FacilityBase> Remodel() const { return {}; }
  /// Returns true if the facility is broken at the start of the game.
  virtual bool IsInitialZeroStyle() const { return false; }
  void CopyTo(Ref<FacilityBase> facility) const;

  PROPERTY const std::string& FacilityGUID() const { return a; }
  PROPERTY const std::string& ParentRegionName() const { return b; }
  PROPERTY const std::string& DrawObjectName() const { return c; }
  PROPERTY bool IsFixed() const { return d; }
  PROPERTY bool IsTriggerClickEvent() const { return e; }
  PROPERTY bool IsVisible() const { return f; }
  PROPERTY bool IsForceUpdateNavMesh() const { return g; }
  PROPERTY FacilityBase::ENavMeshUpdateType NavMeshUpdateType() const { return h; }
  PROPERTY float ColorAddIntensity() const { return i; }
  PROPERTY float DrawObjectAlpha() const { return j; }
  PROPERTY const std::string& AudioEventName() const { return k; }
  /// The shape in which the facility reacts to taps. Only the first entry of the list is used.
  PROPERTY const std::vector<PolygonColliderData>& HitCollider() const { return l; }
  // The facility's navigation blockers and lit areas, as indexes into the region's lists in DataCenter.
  PROPERTY const std::vector<uint8_t>& NavMeshObjectIds() const { return m; }
  PROPERTY const std::vector<uint8_t>& BrightFieldIds() const { return n; }
  PROPERTY FacilityBase::EColorMode ColorMode() const { return o; }

  std::string a;
  std::string b;
  std::string c;
  bool d = false;
  bool e = false;
  bool f = true;
  bool g = false;
  FacilityBase::ENavMeshUpdateType h = FacilityBase::ENavMeshUpdateType::None;
  float i = 0;
  float j = 1;
  std::string k;
  std::vector<PolygonColliderData> l;
  std::vector<uint8_t> m;
  std::vector<uint8_t> n;
  FacilityBase::EColorMode o = FacilityBase::EColorMode::MAOA;

 protected:
  template <class Kind>
  Ref<FacilityBase> CreateFacility() const {
    Ref<FacilityBase> facility = SceneObject::Make("Facility:" + a)->Add<Kind>();
    CopyTo(facility);
    return facility;
  }
};

/// How a lit area looks with one combination of lamps.
class BrightFieldConfig {
 public:
  PROPERTY bool Visible() const { return a; }
  PROPERTY float Rotation() const { return b; }
  PROPERTY Vector2 Size() const { return c; }
  /// Red, green, blue and alpha, each from 0 to 255.
  PROPERTY const std::vector<uint8_t>& TintColor() const { return d; }
  void CopyTo(NightBrightField::Config& fieldConfig) const;

  bool a = false;
  float b = 0;
  Vector2 c{1, 1};
  std::vector<uint8_t> d{255, 255, 255, 255};
};

class BrightFieldRemodelData {
 public:
  /// The lamps, as indexes into the region's facility records.
  PROPERTY const std::vector<uint8_t>& FacilityIds() const { return a; }
  PROPERTY const std::vector<BrightFieldConfig>& NightConfigs() const { return b; }
  PROPERTY const ::TransformData& TransformData() const { return c; }
  /// The facility style to which these lamps belong: they are on while the facility has this style. Empty for lamps
  /// that the player can switch.
  PROPERTY const std::string& Look() const { return d; }
  void CopyTo(Ref<NightBrightField> field, const std::vector<Shared<FacilityRemodelData>>& facilities) const;

  std::vector<uint8_t> a;
  std::vector<BrightFieldConfig> b;
  ::TransformData c;
  std::string d;
};
