#pragma once
#include "engine/draw/Drawing.h"

/// The shader and queue of each material of one drawing.
class RendererData {
 public:
  Ref<Drawing> CompRenderer;
  std::vector<std::string> ShaderNames;
  std::vector<int> RenderQueue;
};

/// Binds the shaders of a template's materials anew by name, after it has come out of a bundle.
class RendererDataSave : public Component {
 public:
  void CollectData();
  /// Into the shared materials.
  void LoadData();
  /// Into copies of its own.
  void LoadData2();

  std::vector<RendererData> DataArray;

 private:
  void Load(bool intoCopies);
};
