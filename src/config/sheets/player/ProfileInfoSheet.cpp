/*
 * Finds a profile picture by its ProfileId, the sheet's key.
 */
#include "config/sheets/player/ProfileInfoSheet.h"

Shared<const ProfileInfoData> ProfileInfoSheet::GetProfileInfoData(int ProfileId) const { return Find(ProfileId); }
