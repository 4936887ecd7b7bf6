#pragma once

/// The plot lines: groups of plots that run independently of each other; see AutoPlotAIManager. Each character belongs
/// to one plot line. If the actors of a plot belong to different plot lines, the plot belongs to the line with the
/// lowest value.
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
