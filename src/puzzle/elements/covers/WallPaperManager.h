#pragma once

/// The wallpaper of a board.
class WallPaperManager : public Tracked {
 public:
  // TODO: wallpaper
};
