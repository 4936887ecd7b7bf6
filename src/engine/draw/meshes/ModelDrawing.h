#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/meshes/ModelMesh.h"

namespace engine {

/// Draws a 3D model. It is sorted among other drawings like a flat sprite. Its front hides its back, even if "_Alpha"
/// makes the model half transparent. The shader gets the depth in `uv.x`, and the normal in `uv2` (x and y) and `uv.y`
/// (z).
class ModelDrawing : public Drawing {
 public:
  const Asset<ModelMesh>& Shape() const { return _mesh; }
  void SetShape(Asset<ModelMesh> mesh) { _mesh = std::move(mesh); }
  /// One transform for each bone of the mesh. If one is null, its part of the mesh stays in the rest pose.
  const std::vector<Ref<Transform>>& Bones() const { return _bones; }
  void SetBones(std::vector<Ref<Transform>> bones) { _bones = std::move(bones); }
  /// Returns the centre of the model's bounding box in world space.
  Vector3 BoundsCentre() const;

  /// Draws this model as a part of the character that holds it, whatever its own sorting order is. Null ends this.
  void SetHolder(Ref<ModelDrawing> holder);

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  /// Returns 0 if the model is not visible.
  float EffectiveOpacity() const;
  Matrix RestPoseToWorld(size_t bone) const;
  bool MayBeInView(const Camera& camera) const;
  std::span<const Matrix> Pose() const;

  AUTHORED Asset<ModelMesh> _mesh;
  AUTHORED std::vector<Ref<Transform>> _bones;
  Ref<ModelDrawing> _holder;
  std::vector<Ref<ModelDrawing>> _held;
};

}  // namespace engine
