#include "engine/ui/Fonts.h"

#include "engine/core/Missing.h"
#include "engine/files/assets/Resources.h"

namespace engine {
namespace {
Asset<FontAsset> usual;
char32_t zeroDigit = U'0';
bool isRightToLeft = true;
Fonts::TextReplacer textReplacer = nullptr;
}  // namespace

const Asset<FontAsset>& Fonts::Default() {
  if (!usual) usual = Resources::Load<FontAsset>("Fonts/Usual");
  if (!usual) LogMissing("font", "Fonts/Usual");
  return usual;
}
char32_t Fonts::ZeroDigit() { return zeroDigit; }
void Fonts::SetZeroDigit(char32_t zero) { zeroDigit = zero; }
bool Fonts::IsRightToLeft() { return isRightToLeft; }
void Fonts::SetRightToLeft(bool leftwards) { isRightToLeft = leftwards; }
std::optional<std::string> Fonts::ApplyTextReplacer(std::string_view text) {
  return textReplacer ? textReplacer(text) : std::nullopt;
}
void Fonts::SetTextReplacer(TextReplacer wording) { textReplacer = wording; }
void Fonts::ResetSettings() {
  usual = nullptr;
  zeroDigit = U'0';
  isRightToLeft = true;
  textReplacer = nullptr;
}

}  // namespace engine
