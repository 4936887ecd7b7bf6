/*
 * Looks up the model or skeleton row of one drawable id.
 */
#include "config/sheets/home/DrawableResInfoSheet.h"

Shared<const DrawableResInfoData> DrawableResInfoSheet::GetDrawableResInfoData(const std::string& DrawableId) const {
  return Find(DrawableId);
}
