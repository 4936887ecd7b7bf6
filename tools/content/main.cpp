#include "UpdateKey.h"
#include "engine/core/Log.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/Files.h"
#include "engine/files/Signatures.h"
#include "tools/content/Builder.h"

/// make_content KEY OUT ASSETS…: builds the folders of assets into the folder OUT, as far as they have changed, and
/// signs the list of updates with the private key in the file KEY.
int main(int count, char** arguments) {
  if (count < 4) return Log::Error("make_content KEY OUT ASSETS…"), 2;
  try {
    const std::string key = Files::ReadText(arguments[1]).value_or("");
    if (Signatures::PublicKeyOf(key) != settings::UpdatePublicKey)
      throw std::runtime_error("the private key does not belong to the public key of this build");
    RegisterTypes();
    content::Builder::Build({arguments + 3, arguments + count}, arguments[2], key);
    return 0;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
  }
}
