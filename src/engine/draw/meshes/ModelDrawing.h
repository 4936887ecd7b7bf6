#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/meshes/ModelMesh.h"

namespace engine {

/// Shows a model as a solid: its near side covers its far side, and "_Alpha" fades it evenly. Among other drawings it
/// has one place in the order, like a sprite. Its shader gets the depth in `uv.x` and the normal in `uv2` and `uv.y`.
class ModelDrawing : public Drawing {
 public:
  const Asset<ModelMesh>& Shape() const { return _mesh; }
  void SetShape(Asset<ModelMesh> mesh) { _mesh = std::move(mesh); }
  /// One for each bone of the mesh. What follows a missing one stays as it is at rest.
  const std::vector<Ref<Transform>>& Bones() const { return _bones; }
  void SetBones(std::vector<Ref<Transform>> bones) { _bones = std::move(bones); }
  /// In the world.
  Vector3 BoundsCentre() const;

  /// It becomes one solid with its holder, wherever its own object stands in the order. None lets go.
  void SetHolder(Ref<ModelDrawing> holder);

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  /// 0 for what is not shown.
  float Opacity() const;
  Matrix BoneToWorld(size_t bone) const;
  bool InView(const Camera& camera) const;
  std::span<const Matrix> Pose() const;

  AUTHORED Asset<ModelMesh> _mesh;
  AUTHORED std::vector<Ref<Transform>> _bones;
  Ref<ModelDrawing> _holder;
  std::vector<Ref<ModelDrawing>> _held;
};

}  // namespace engine
