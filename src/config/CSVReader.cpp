#include "config/CSVReader.h"

#include "config/LuaScriptCrypto.h"
#include "content/GameAssetManager.h"
#include "engine/files/Files.h"
#include "engine/files/text/Csv.h"

namespace TamberUtils {

std::optional<std::string> CSVReader::GetTextReaderForCSV(const std::string& csvPath) {
  if (csvPath.empty()) return std::nullopt;
  if (Asset<TextAsset> table = GameAssetManager::Instance()->LoadAsset<TextAsset>(csvPath)) {
    GameAssetManager::Instance()->RemoveCache(csvPath);  // nobody reads it twice, unless it was replaced
    return TextOf(table->Data());
  }
  if (std::optional<Bytes> file = Files::Read(csvPath + (useEncrypted ? ".bytes" : ".csv"))) return TextOf(*file);
  Log::Error("Can not find csv at {}", csvPath);
  return std::nullopt;
}

Task<Asset<TextAsset>> CSVReader::GetTextContextForCsvAsync(std::string csvPath) {
  if (csvPath.empty()) co_return nullptr;
  Asset<TextAsset> table = co_await GameAssetManager::Instance()->LoadAssetAsync<TextAsset>(csvPath);
  GameAssetManager::Instance()->RemoveCache(csvPath);
  co_return table;
}

std::string CSVReader::TextOf(const Bytes& bytes) { return useEncrypted ? Decipher(bytes) : DecodeUtf8(bytes); }
std::string CSVReader::Decipher(const Bytes& bytes) { return DecodeUtf8(LuaScriptCrypto::Decrypt(bytes)); }

void CSVReader::ParseCSVFileInternal(const std::string& content, const std::string& path,
                                     const std::function<CSVData&()>& addRow) {
  Csv csv(content);
  if (!csv.Skip()) return;  // the record for people
  int fieldCount = static_cast<int>(csv.Header().size());
  while (csv.Next()) {
    if (csv.Cells().front().empty())
      Log::Error("CSV parse error: value is null, path: {}, index: {}", path, csv.Index());
    else
      addRow().ParseData(csv.Index(), fieldCount, csv.Header(), csv.Cells());
  }
}

}  // namespace TamberUtils
