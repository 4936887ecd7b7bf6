#include "config/CSVReader.h"
#include "config/JsonFX.h"
#include "config/LuaScriptCrypto.h"
#include "config/sheets/LanguageConfigSheet.h"
#include "config/sheets/MatchDifficultControlSheet.h"
#include "config/sheets/ResourceToPackInfoSheet.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/Ciphers.h"
#include "engine/files/text/Csv.h"
#include "fuzz/Fuzz.h"

namespace {

using namespace TamberUtils;

void ReadTable(const std::string& text) try {
  for (const auto& row : CSVReader::ParseCSVFileWithContent<MatchDifficultControlData>(text, 4, ""))
    Require(!row->Probs || !row->Probs->empty());
  CSVReader::ParseCSVFileWithContent<LanguageConfigData>(text, 4, "");
} catch (const CsvError&) {
}

void ReadJson(const std::string& text) try {
  auto sheet = JsonFX::Deserialize<ResourceToPackInfoSheet>(text);
  sheet.InitDictionary();
} catch (const JsonError&) {
}

void Decipher(const Bytes& bytes) try {
  Require(LuaScriptCrypto::Encrypt(LuaScriptCrypto::Decrypt(bytes)) == bytes);
} catch (const CipherError&) {
}

}  // namespace

/// Sheets also come from the server, with updates. Any content must be read or refused.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static bool registered = (RegisterTypes(), Log::Switch(false), true);
  Require(registered);
  std::string text(TextOf(data, size));
  ReadTable(text);
  ReadJson(text);
  Decipher({data, data + size});
  return 0;
}
