#pragma once

/// Groups of characters. Each group plays its own automatic screenplays ("plots"), independently of the other groups;
/// see AutoPlotAIManager. If the actors of a plot belong to different groups, the plot belongs to the group with the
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
