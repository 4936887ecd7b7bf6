#pragma once

/// The plot lines, which run independently of each other; see AutoPlotAIManager. Each character belongs to one line. A
/// plot with several actors belongs to the lowest line among them.
enum class EAutoPlotLine {
  Main,
  Fenn,
  Dog,
  Rilla,
  Wanda,
  Bram,
  Odile,
  Laszlo,
  Kovacs,
  Merit,
  Teodor,
  Lorna,
  Ynes,
  Quill,
  Others
};
