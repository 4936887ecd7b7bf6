#include "engine/draw/materials/Materials.h"

#include "engine/files/assets/Resources.h"

namespace engine {
namespace {

struct Usual {
  const char *name, *shader;
  Asset<Material> made;
};
Usual usual[] = {{"SpriteDefault", "Sprites/Default", {}},
                 {"SkeletonDefault", "Skeletons/Default", {}},
                 {"ParticleDefault", "Particles/Default", {}},
                 {"ModelDefault", "Models/Soft", {}}};

const Asset<Material>& LoadOrMake(Usual& one) {
  if (!one.made) one.made = Resources::Load<Material>(std::string("Material/") + one.name);
  if (!one.made) one.made = Material::Make(one.name, Shaders::Find(one.shader));
  return one.made;
}

}  // namespace

const Asset<Material>& Materials::Sprite() { return LoadOrMake(usual[0]); }
const Asset<Material>& Materials::Skeleton() { return LoadOrMake(usual[1]); }
const Asset<Material>& Materials::Particle() { return LoadOrMake(usual[2]); }
const Asset<Material>& Materials::Model() { return LoadOrMake(usual[3]); }
void Materials::Clear() {
  for (Usual& one : usual) one.made = nullptr;
}

}  // namespace engine
