#include "player/LocalUserData.h"

#include "player/TamberPlayerPref.h"
#include "shop/VesmerVariable.h"

using TamberUtils::TamberPlayerPref;
using Tessel::Vesmer::VesmerVariable;

LanguageCode LocalUserData::LanguageIndex() const {
  int none = static_cast<int>(LanguageCode::None);
  return static_cast<LanguageCode>(TamberPlayerPref::GetInt(VesmerVariable::quor_user_id, "USER_LANGUAGE_INDEX", none));
}

void LocalUserData::SetLanguageIndex(LanguageCode value) {
  TamberPlayerPref::SaveInt(VesmerVariable::quor_user_id, "USER_LANGUAGE_INDEX", static_cast<int>(value));
}
