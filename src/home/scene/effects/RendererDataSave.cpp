#include "home/scene/effects/RendererDataSave.h"

void RendererDataSave::CollectData() {
  DataArray.clear();
  for (const Ref<Drawing>& drawing : Object()->FindAllInTree<Drawing>()) {
    RendererData& data = DataArray.emplace_back();
    data.CompRenderer = drawing;
    for (int slot = 0; slot < drawing->SlotCount(); ++slot) {
      Asset<Material> material = drawing->SharedMaterial(slot);
      data.ShaderNames.push_back(material && material->ShaderOf() ? material->ShaderOf()->Name() : "");
      data.RenderQueue.push_back(material ? material->Queue() : 0);
    }
  }
}

void RendererDataSave::LoadData() { Load(false); }

void RendererDataSave::LoadData2() { Load(true); }

void RendererDataSave::Load(bool intoCopies) {
  for (const auto& [drawing, shaders, queues] : DataArray)
    for (int slot = 0; drawing && slot < drawing->SlotCount(); ++slot) {
      if (!drawing->SharedMaterial(slot)) continue;
      if (slot >= std::ssize(shaders) || slot >= std::ssize(queues)) {
        Log::Error(drawing, "No shader is recorded for its material {}", slot);
        continue;
      }
      Asset<Material> material = intoCopies ? drawing->EnsureOwnMaterial(slot) : drawing->SharedMaterial(slot);
      material->SetShader(Shaders::Find(shaders[slot]));
      material->SetQueue(queues[slot]);
    }
}
