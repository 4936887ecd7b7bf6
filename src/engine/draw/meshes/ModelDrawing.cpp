#include "engine/draw/meshes/ModelDrawing.h"

#include "engine/core/objects/Transform.h"
#include "engine/draw/Camera.h"
#include "engine/draw/materials/Materials.h"

namespace engine {
namespace {

constexpr float DepthRange = 16;      // world units that a solid may reach along the view
constexpr float FringeWidth = 1.15f;  // pixels

/// The triangles of one solid, put together in the world's space. It keeps its room.
class Solid {
 public:
  void Begin(float depth, float pixel) {
    _depth = depth, _pixel = pixel;
    _corners.clear(), _covering.clear(), _veiling.clear();
  }

  /// What does not cover lets the rest of the solid shine through.
  void Add(const ModelMesh::Shape& shape, std::span<const Matrix> pose, float opacity, bool covers) {
    uint32_t first = static_cast<uint32_t>(_corners.size());
    AddCorners(shape, pose, opacity);
    AddNearSide(shape, first, IsMirrored(pose[0]), covers ? _covering : _veiling);
    for (const ModelMesh::Edge& edge : shape.edges)
      if (_near[edge.left] != _near[edge.right]) AddFringe(first + edge.from, first + edge.to);
  }

  void DrawTo(DrawList& list, const Paint& paint) const { list.AddSolid(paint, _corners, _covering, _veiling); }

 private:
  static bool IsMirrored(const Matrix& matrix) {
    Vector3 forward = Vector3::Cross(matrix.Direction({1, 0, 0}), matrix.Direction({0, 1, 0}));
    return Vector3::Dot(forward, matrix.Direction({0, 0, 1})) < 0;
  }

  void AddCorners(const ModelMesh::Shape& shape, std::span<const Matrix> pose, float opacity) {
    uint8_t alpha = static_cast<uint8_t>(opacity * 255);
    for (const ModelMesh::Corner& corner : shape.corners) {
      const Matrix &one = pose[corner.bones[0]], &other = pose[corner.bones[1]];
      Vector3 position = one.Point(corner.position), normal = one.Direction(corner.normal);
      if (corner.share > 0) {
        position += (other.Point(corner.position) - position) * corner.share;
        normal += (other.Direction(corner.normal) - normal) * corner.share;
      }
      _corners.push_back({position,
                          {0.5f + (position.z - _depth) / DepthRange, normal.z},
                          normal,
                          {corner.colour[0], corner.colour[1], corner.colour[2], alpha}});
    }
  }

  void AddNearSide(const ModelMesh::Shape& shape, uint32_t first, bool mirrored, std::vector<uint32_t>& to) {
    _near.resize(shape.triangles.size() / 3);
    for (size_t triangle = 0; triangle < _near.size(); ++triangle) {
      const uint16_t* index = &shape.triangles[triangle * 3];
      uint32_t a = first + index[0], b = first + index[1], c = first + index[2];
      Vector3 along = _corners[b].position - _corners[a].position, across = _corners[c].position - _corners[a].position;
      _near[triangle] = (along.x * across.y < along.y * across.x) != mirrored;
      if (_near[triangle]) to.insert(to.end(), {a, b, c});
    }
  }

  /// A strip that fades outwards from an outline: smooth edges, without more samples for the whole screen.
  void AddFringe(uint32_t from, uint32_t to) {
    uint32_t outer = static_cast<uint32_t>(_corners.size());
    for (uint32_t inner : {from, to}) {
      Vertex corner = _corners[inner];
      corner.position += corner.uv2.Normalized() * (_pixel * FringeWidth);
      corner.colour[3] = 0;
      _corners.push_back(corner);
    }
    _veiling.insert(_veiling.end(), {from, to, outer, outer, to, outer + 1});
  }

  float _depth = 0, _pixel = 0;
  std::vector<Vertex> _corners;
  std::vector<uint32_t> _covering, _veiling;
  std::vector<uint8_t> _near;  // for each triangle of the last shape
};

}  // namespace

void ModelDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Model());
}

Matrix ModelDrawing::BoneToWorld(size_t bone) const {
  const std::vector<Matrix>& toBones = _mesh->AtRest().toBones;
  bool follows = bone < toBones.size() && bone < _bones.size() && _bones[bone];
  return follows ? _bones[bone]->ToWorld() * toBones[bone] : Place()->ToWorld();
}

/// Holds until the next call.
std::span<const Matrix> ModelDrawing::Pose() const {
  static std::vector<Matrix> pose;
  pose.resize(std::max<size_t>(_mesh->AtRest().toBones.size(), 1));
  for (size_t bone = 0; bone < pose.size(); ++bone) pose[bone] = BoneToWorld(bone);
  return pose;
}

Vector3 ModelDrawing::BoundsCentre() const {
  return _mesh ? BoneToWorld(0).Point(_mesh->AtRest().bounds.centre) : Place()->Position();
}

void ModelDrawing::SetHolder(Ref<ModelDrawing> holder) {
  if (holder == _holder) return;
  if (_holder) std::erase_if(_holder->_held, [this](const Ref<ModelDrawing>& held) { return !held || held == this; });
  _holder = holder;
  if (_holder) _holder->_held.push_back(this);
}

float ModelDrawing::Opacity() const {
  static const ParamKey Alpha = Params::Of("_Alpha");
  Paint paint = PaintOf(0);
  if (!_mesh || !paint.material || !ActiveAndEnabled()) return 0;
  return std::clamp(paint.own->Has(Alpha) ? paint.own->Float(Alpha) : paint.material->Float(Alpha), 0.0f, 1.0f);
}

/// With room for stretched limbs and for what they hold.
bool ModelDrawing::InView(const Camera& camera) const {
  float reach = BoneToWorld(0).Direction(_mesh->AtRest().bounds.size).Length();
  Vector3 away = BoundsCentre() - camera.Place()->Position();
  return std::abs(away.x) < camera.HalfHeight() * camera.Aspect() + reach &&
         std::abs(away.y) < camera.HalfHeight() + reach;
}

void ModelDrawing::Fill(DrawList& list, const Camera& camera) {
  float opacity = Opacity();
  if (opacity == 0 || (_holder && _holder->Opacity() > 0) || !InView(camera)) return;
  static Solid solid;
  solid.Begin(BoundsCentre().z, camera.HalfHeight() * 2 / static_cast<float>(camera.PixelHeight()));
  solid.Add(_mesh->AtRest(), Pose(), opacity, true);
  for (const Ref<ModelDrawing>& held : _held)
    if (float own = held ? held->Opacity() : 0; own > 0)
      solid.Add(held->_mesh->AtRest(), held->Pose(), std::min(own, opacity), own >= opacity);
  solid.DrawTo(list, PaintOf(0));
}

}  // namespace engine
