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
#include "tools/content/Builder.h"

const std::map<std::string, content::Purpose> Purposes = {{"Developers", content::Purpose::Developers},
                                                          {"Players", content::Purpose::Players},
                                                          {"Rehearsal", content::Purpose::Rehearsal},
                                                          {"Update", content::Purpose::Update}};

/// What players' games go by. The short ones are only digested together with the long ones, or they could be guessed.
content::Released::Keys KeysOfPlayers() {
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

/// make_content PURPOSE RELEASED KEY OUT ASSETS…: builds the folders of assets into the folder OUT, as far as they have
/// changed. What players have stands in the folder RELEASED; the private key in the file KEY signs the list of updates.
int main(int count, char** arguments) {
  if (count < 6 || !Purposes.contains(arguments[1]))
    return Log::Error("make_content Developers|Players|Rehearsal|Update RELEASED KEY OUT ASSETS…"), 2;
  try {
    const std::string key = Files::ReadText(arguments[3]).value_or("");
    if (Signatures::PublicKeyOf(key) != settings::UpdatePublicKey)
      throw std::runtime_error("the private key does not belong to the public key of this build");
    RegisterTypes();
    content::Builder::Build(
        {arguments + 5, arguments + count}, arguments[4],
        {.For = Purposes.at(arguments[1]), .Released = arguments[2], .PrivateKey = key, .Keys = KeysOfPlayers()});
    return 0;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
  }
}
