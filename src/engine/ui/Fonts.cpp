#include "engine/ui/Fonts.h"

#include "engine/core/Missing.h"
#include "engine/files/assets/Resources.h"

namespace engine {
namespace {
Asset<FontAsset> usual;
char32_t shownZero = U'0';
bool runsLeftwards = true;
Fonts::Wording shownWording = nullptr;
}  // namespace

const Asset<FontAsset>& Fonts::Usual() {
  if (!usual) usual = Resources::Load<FontAsset>("Fonts/Usual");
  if (!usual) LogMissing("font", "Fonts/Usual");
  return usual;
}
char32_t Fonts::Zero() { return shownZero; }
void Fonts::SetZero(char32_t zero) { shownZero = zero; }
bool Fonts::Leftwards() { return runsLeftwards; }
void Fonts::SetLeftwards(bool leftwards) { runsLeftwards = leftwards; }
std::optional<std::string> Fonts::Reworded(std::string_view text) {
  return shownWording ? shownWording(text) : std::nullopt;
}
void Fonts::SetWording(Wording wording) { shownWording = wording; }
void Fonts::Clear() {
  usual = nullptr;
  shownZero = U'0';
  runsLeftwards = true;
  shownWording = nullptr;
}

}  // namespace engine
