#include "framework/utilities/LocationHelper.h"

#include "engine/files/Device.h"

namespace {

constexpr std::string_view Codes[] = {"AF", "AR", "BG", "CA", "CS", "DA", "DE", "EL", "ES", "ET", "EU", "FI", "FO",
                                      "FR", "IN", "IS", "IT", "IW", "JA", "KO", "LT", "LV", "NL", "NO", "PL", "PT",
                                      "RO", "RU", "SH", "SK", "SL", "SV", "TH", "TR", "UK", "VI", "ZH"};
/// Pairs of the code that devices use for a language and the older code that the game uses.
constexpr std::pair<std::string_view, const char*> OlderCodes[] = {
    {"BE", "BY"}, {"HE", "IW"}, {"ID", "IN"}, {"NB", "NO"}, {"NN", "NO"}, {"HR", "SH"}, {"SR", "SH"}};

}  // namespace

std::string LocationHelper::GetSystemLanguageCode() {
  const std::string& language = Device::Facts().Language;
  for (auto [usual, older] : OlderCodes)
    if (language == usual) return older;
  return std::ranges::count(Codes, language) > 0 ? language : "EN";
}
