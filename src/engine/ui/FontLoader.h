#pragma once

namespace engine {

/// Lets Resources load fonts. A font is a JSON file such as { "files": ["NotoSansArabic-Bold.ttf", …] }, the Persian
/// file first. The font files are in the package's folder "fonts".
void AddFontLoader();

}  // namespace engine
