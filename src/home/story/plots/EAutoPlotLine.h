#pragma once

/// The plot lines: groups of plots that run independently of each other; see AutoPlotAIManager. Each character belongs
/// to one plot line. A plot with several actors belongs to the one with the lowest value among them.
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
