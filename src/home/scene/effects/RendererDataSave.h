#pragma once
#include "engine/draw/Drawing.h"

/// The shader name and the render queue of each material of a drawing.
class RendererData {
 public:
  Ref<Drawing> CompRenderer;
  std::vector<std::string> ShaderNames;
  std::vector<int> RenderQueue;
};

/// Stores the shader names of a prefab's materials. After the prefab was loaded from a bundle, LoadData() or
/// LoadData2() sets these shaders again.
class RendererDataSave : public Component {
 public:
  void CollectData();
  /// Sets the stored shaders and render queues in the shared materials.
  void LoadData();
  /// Sets the stored shaders and render queues in this object's own copies of the materials.
  void LoadData2();

  std::vector<RendererData> DataArray;

 private:
  void Load(bool intoCopies);
};
