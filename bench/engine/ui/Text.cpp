#include "engine/ui/TextLayout.h"

#include <benchmark/benchmark.h>

#include "engine/files/Files.h"

namespace {

const char* const Sentence =
    "سلام دوست من! خوش آمدی به باغ قشنگ ما؛ ۱۲ روز و 5 ساعت مانده است تا جشن بزرگ. "
    "Quick zephyrs blow, vexing daft Jim";

Asset<FontAsset> NewFont() {
  std::vector<Bytes> files;
  for (const char* name : {"NotoSansArabic-Bold", "NotoSans-Bold"})
    files.push_back(*Files::Read(std::string("/usr/share/fonts/truetype/noto/") + name + ".ttf"));
  return FontAsset::Make("Bench", std::move(files));
}

void Show(FontAsset& font, TextLayout& lines, int64_t& letters) {
  TaggedText tagged;
  tagged.Read(Sentence, 30);
  lines.LayOut(tagged, font, 30, 0, 400);
  for (const auto& placed : lines.glyphs) letters += font.GlyphOf(placed.glyph) != nullptr;
}

/// Shows a text with a new font, so that all its letters must be drawn first. The first panel with text does this in
/// one frame.
void LettersNeverSeenBefore(benchmark::State& state) {
  TextLayout lines;
  int64_t letters = 0;
  for (auto _ : state) {
    state.PauseTiming();
    Asset<FontAsset> font = NewFont();
    state.ResumeTiming();
    Show(*font, lines, letters);
  }
  state.SetItemsProcessed(letters);
}
BENCHMARK(LettersNeverSeenBefore)->Unit(benchmark::kMillisecond);

void LettersSeenBefore(benchmark::State& state) {
  Asset<FontAsset> font = NewFont();
  TextLayout lines;
  int64_t letters = 0;
  for (auto _ : state) Show(*font, lines, letters);
  state.SetItemsProcessed(letters);
}
BENCHMARK(LettersSeenBefore)->Unit(benchmark::kMicrosecond);

/// Lays out a new text whose letters are already known, as when a list scrolls or a text is typed out.
void LabelsNeverSeenBefore(benchmark::State& state) {
  Asset<FontAsset> font = NewFont();
  TaggedText tagged;
  TextLayout lines;
  int number = 0;
  for (auto _ : state) {
    tagged.Read("مرحله " + std::to_string(++number), 30);
    lines.LayOut(tagged, *font, 30, 0, 400);
  }
}
BENCHMARK(LabelsNeverSeenBefore)->Unit(benchmark::kMicrosecond);

}  // namespace
