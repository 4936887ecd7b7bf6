#pragma once

/// A strand of the home's own life. A plot belongs to the lowest line of its actors.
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
