#include "engine/draw/meshes/ModelDrawing.h"

#include "engine/core/objects/Transform.h"
#include "engine/draw/Camera.h"
#include "engine/draw/materials/Materials.h"

namespace engine {
namespace {

constexpr float DepthRange = 16;      // depth of the largest model, in world units
constexpr float FringeWidth = 1.15f;  // width of the strip that smooths the outline, in pixels

/// A list that is filled through a pointer, without a capacity check for each item. Clear() keeps its memory.
template <class T>
class Scratch {
 public:
  /// Returns room for `more` items at the end of the list. After writing items there, call CommitUpTo() to add them to
  /// the list.
  T* ReserveAtEnd(size_t more) {
    if (_items.size() < _count + more) _items.resize(_count + more);
    return _items.data() + _count;
  }
  void CommitUpTo(const T* end) { _count = static_cast<size_t>(end - _items.data()); }
  T* Add(size_t more) {
    T* first = ReserveAtEnd(more);
    _count += more;
    return first;
  }
  void Clear() { _count = 0; }
  uint32_t Count() const { return static_cast<uint32_t>(_count); }
  std::span<const T> Items() const { return {_items.data(), _count}; }

 private:
  std::vector<T> _items;
  size_t _count = 0;
};

/// Four floats in one SIMD register.
using Four = float __attribute__((ext_vector_type(4)));

Four Column(const Matrix& matrix, int at) {
  Four column;
  memcpy(&column, &matrix.m[at * 4], sizeof column);
  return column;
}
Four TransformDirection(const Matrix& matrix, Vector3 v) {
  return Column(matrix, 0) * v.x + Column(matrix, 1) * v.y + Column(matrix, 2) * v.z;
}
Four TransformPoint(const Matrix& matrix, Vector3 v) { return TransformDirection(matrix, v) + Column(matrix, 3); }

/// Builds the triangles of a character and of what it holds, in world space. If several characters are visible, this
/// takes most of a frame's time.
class ModelTriangles {
 public:
  void Begin(float depth, float pixelSize) {
    _depth = depth;
    _pixelSize = pixelSize;
    _corners.Clear();
    _opaqueTriangles.Clear();
    _translucentTriangles.Clear();
  }

  /// Adds a mesh. If `hidesRest` is false, the rest of the model stays visible behind it.
  void Add(const ModelMesh::Shape& shape, std::span<const Matrix> pose, float opacity, bool hidesRest) {
    uint32_t first = _corners.Count();
    AddCorners(shape, pose, opacity);
    AddFrontFaces(shape, first, IsMirrored(pose[0]), hidesRest ? _opaqueTriangles : _translucentTriangles);
    for (const ModelMesh::Edge& edge : FindSilhouetteEdges(shape)) AddFringe(first + edge.from, first + edge.to);
  }

  void DrawTo(DrawList& list, const Paint& paint) const {
    list.AddModel(paint, _corners.Items(), _opaqueTriangles.Items(), _translucentTriangles.Items());
  }

 private:
  static bool IsMirrored(const Matrix& matrix) {
    Vector3 forward = Vector3::Cross(matrix.Direction({1, 0, 0}), matrix.Direction({0, 1, 0}));
    return Vector3::Dot(forward, matrix.Direction({0, 0, 1})) < 0;
  }

  void AddCorners(const ModelMesh::Shape& shape, std::span<const Matrix> pose, float opacity) {
    const uint8_t alpha = static_cast<uint8_t>(opacity * 255);
    const float depth = _depth;
    Vertex* next = _corners.Add(shape.corners.size());
    for (const ModelMesh::Corner& corner : shape.corners) {
      const Matrix &one = pose[corner.bones[0]], &other = pose[corner.bones[1]];
      Four position = TransformPoint(one, corner.position), normal = TransformDirection(one, corner.normal);
      if (corner.share > 0) {
        position += (TransformPoint(other, corner.position) - position) * corner.share;
        normal += (TransformDirection(other, corner.normal) - normal) * corner.share;
      }
      *next++ = {{position.x, position.y, position.z},
                 {0.5f + (position.z - depth) / DepthRange, normal.z},
                 {normal.x, normal.y},
                 {corner.colour[0], corner.colour[1], corner.colour[2], alpha}};
    }
  }

  /// Adds the triangles that face the camera. All triangles are written, but those that face away are overwritten by
  /// the next one. This avoids a branch that the processor can't predict.
  void AddFrontFaces(const ModelMesh::Shape& shape, uint32_t first, bool mirrored, Scratch<uint32_t>& to) {
    const Vertex* corners = &_corners.Items().data()[first];
    _near.Clear();
    uint8_t* near = _near.Add(shape.triangles.size() / 3);
    uint32_t* next = to.ReserveAtEnd(shape.triangles.size());
    for (auto index = shape.triangles.begin(), end = shape.triangles.end(); index != end; index += 3) {
      const uint32_t a = index[0], b = index[1], c = index[2];
      Vector3 along = corners[b].position - corners[a].position, across = corners[c].position - corners[a].position;
      const bool isNear = (along.x * across.y < along.y * across.x) != mirrored;
      next[0] = first + a;
      next[1] = first + b;
      next[2] = first + c;
      next += isNear * 3;
      *near++ = isNear;
    }
    to.CommitUpTo(next);
  }

  /// Returns the edges between triangles that face the camera and triangles that face away.
  std::span<const ModelMesh::Edge> FindSilhouetteEdges(const ModelMesh::Shape& shape) {
    const uint8_t* near = _near.Items().data();
    _outline.Clear();
    ModelMesh::Edge* next = _outline.ReserveAtEnd(shape.edges.size());
    for (const ModelMesh::Edge edge : shape.edges) {
      *next = edge;
      next += near[edge.left] != near[edge.right];
    }
    _outline.CommitUpTo(next);
    return _outline.Items();
  }

  /// Adds a narrow strip outside an edge of the outline. The strip fades out, which smooths the outline without
  /// multisampling the whole screen.
  void AddFringe(uint32_t from, uint32_t to) {
    const uint32_t outer = _corners.Count();
    Vertex* next = _corners.Add(2);
    for (uint32_t inner : {from, to}) {
      Vertex& corner = *next++ = _corners.Items()[inner];
      corner.position += corner.uv2.Normalized() * (_pixelSize * FringeWidth);
      corner.colour[3] = 0;
    }
    std::ranges::copy(std::array{from, to, outer, outer, to, outer + 1}, _translucentTriangles.Add(6));
  }

  float _depth = 0, _pixelSize = 0;
  Scratch<Vertex> _corners;
  Scratch<uint32_t> _opaqueTriangles, _translucentTriangles;
  Scratch<uint8_t> _near;  // for each triangle of the last mesh: 1 if it faces the camera
  Scratch<ModelMesh::Edge> _outline;
};

}  // namespace

void ModelDrawing::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Model());
}

Matrix ModelDrawing::RestPoseToWorld(size_t bone) const {
  const std::vector<Matrix>& toBones = _mesh->RestShape().toBones;
  bool follows = bone < toBones.size() && bone < _bones.size() && _bones[bone];
  return follows ? _bones[bone]->ToWorld() * toBones[bone] : GetTransform()->ToWorld();
}

/// Returns the matrices of all bones. They are valid until the next call for any model.
std::span<const Matrix> ModelDrawing::Pose() const {
  static std::vector<Matrix> pose;
  pose.resize(std::max<size_t>(_mesh->RestShape().toBones.size(), 1));
  for (size_t bone = 0; bone < pose.size(); ++bone) pose[bone] = RestPoseToWorld(bone);
  return pose;
}

Vector3 ModelDrawing::BoundsCentre() const {
  return _mesh ? RestPoseToWorld(0).Point(_mesh->RestShape().bounds.centre) : GetTransform()->Position();
}

void ModelDrawing::SetHolder(Ref<ModelDrawing> holder) {
  if (holder == _holder) return;
  if (_holder) std::erase_if(_holder->_held, [this](const Ref<ModelDrawing>& held) { return !held || held == this; });
  _holder = holder;
  if (_holder) _holder->_held.push_back(this);
}

float ModelDrawing::EffectiveOpacity() const {
  static const ParamKey Alpha = Params::Of("_Alpha");
  Paint paint = PaintOf(0);
  if (!_mesh || !paint.material || !ActiveAndEnabled()) return 0;
  return std::clamp(paint.own->Has(Alpha) ? paint.own->Float(Alpha) : paint.material->Float(Alpha), 0.0f, 1.0f);
}

/// Returns false if the model is certainly outside the view. The model counts as twice as large as it is, to include
/// stretched limbs and things that it holds.
bool ModelDrawing::MayBeInView(const Camera& camera) const {
  float reach = RestPoseToWorld(0).Direction(_mesh->RestShape().bounds.size).Length();
  Vector3 away = BoundsCentre() - camera.GetTransform()->Position();
  return std::abs(away.x) < camera.HalfHeight() * camera.Aspect() + reach &&
         std::abs(away.y) < camera.HalfHeight() + reach;
}

void ModelDrawing::Fill(DrawList& list, const Camera& camera) {
  float opacity = EffectiveOpacity();
  if (opacity == 0 || (_holder && _holder->EffectiveOpacity() > 0) || !MayBeInView(camera)) return;
  static ModelTriangles solid;
  solid.Begin(BoundsCentre().z, camera.HalfHeight() * 2 / static_cast<float>(camera.PixelHeight()));
  solid.Add(_mesh->RestShape(), Pose(), opacity, true);
  for (const Ref<ModelDrawing>& held : _held)
    if (float own = held ? held->EffectiveOpacity() : 0; own > 0)
      solid.Add(held->_mesh->RestShape(), held->Pose(), std::min(own, opacity), own >= opacity);
  solid.DrawTo(list, PaintOf(0));
}

}  // namespace engine
