#include "engine/ui/Fonts.h"

#include "engine/draw/Missing.h"
#include "engine/files/assets/Resources.h"

namespace engine {
namespace {
Asset<FontAsset> usual;
}  // namespace

const Asset<FontAsset>& Fonts::Usual() {
  if (!usual) usual = Resources::Load<FontAsset>("Fonts/Usual");
  if (!usual) LogMissing("font", "Fonts/Usual");
  return usual;
}
void Fonts::Clear() { usual = nullptr; }

}  // namespace engine
