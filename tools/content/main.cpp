#include <map>

#include "Build.h"
#include "SavedData.h"
#include "Settings.h"
#include "UpdateKey.h"
#include "engine/core/Log.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/Digests.h"
#include "engine/files/Files.h"
#include "engine/files/Signatures.h"
#include "engine/files/text/Text.h"
#include "tools/content/Builder.h"

const std::map<std::string, content::Purpose> Purposes = {{"Developers", content::Purpose::Developers},
                                                          {"Players", content::Purpose::Players},
                                                          {"Rehearsal", content::Purpose::Rehearsal},
                                                          {"Update", content::Purpose::Update}};

/// Returns digests of the keys that players' games use. Short keys could be guessed from their digests, so they are
/// hashed together with long ones.
content::Released::Keys DigestsOfGameKeys() {
  if (settings::TakesAllOptions) return {};
  const auto digest = [](const std::string& text) {
    return Digests::Hex(Digests::Sha256({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
  };
  const std::string saves = fmt::format("{}\n{}", settings::SavedInner, settings::SavedMagic);
  return {{"saves", digest(saves)},
          {"content", digest(fmt::format("{}\n{}\n{}\n{}\n{}\n{}\n{}", saves, settings::TextPassword,
                                         settings::TextSalt, settings::ContentKey, settings::ContentKeyOffset,
                                         settings::ContentStart, settings::ContentStartOffset))},
          {"updates", settings::UpdatePublicKey}};
}

/// make_content PURPOSE PACKING: builds the content. PURPOSE is one of the names in `Purposes`. The lines of the file
/// PACKING are: the folder with the records of released versions, the file with the private key that signs the list of
/// updates, the output folder, and the folders of assets.
int main(int count, char** arguments) {
  std::vector<std::string> packing;
  if (count == 3) packing = Split(Files::ReadText(arguments[2]).value_or(""), '\n');
  std::erase(packing, "");
  if (packing.size() < 4 || !Purposes.contains(arguments[1]))
    return Log::Error("make_content Developers|Players|Rehearsal|Update PACKING"), 2;
  try {
    const std::string key = Files::ReadText(packing[1]).value_or("");
    if (Signatures::PublicKeyOf(key) != settings::UpdatePublicKey)
      throw std::runtime_error("the private key does not belong to the public key of this build");
    RegisterTypes();
    content::Builder::Build(
        {packing.begin() + 3, packing.end()}, packing[2],
        {.For = Purposes.at(arguments[1]), .Released = packing[0], .PrivateKey = key, .Keys = DigestsOfGameKeys()});
    return 0;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
  }
}
