#pragma once

namespace engine {

/// Teaches Resources to read fonts: { "files": ["NotoSansArabic-Bold.ttf", …] }, a Persian one first, from the
/// package's folder "fonts".
void AddFontLoader();

}  // namespace engine
