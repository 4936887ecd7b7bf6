#include "config/CSVReader.h"

#include "config/LuaScriptCrypto.h"
#include "content/GameAssetManager.h"
#include "engine/files/Files.h"
#include "engine/files/text/Csv.h"

namespace TamberUtils {

AnyRows CSVReader::ReadFile(const std::string& path, int count, RowMaker make) {
  std::optional<std::string> text = GetTextReaderForCSV(path);
  return text ? ParseCSVFileInternal(*text, count, path, make) : AnyRows();
}

Task<AnyRows> CSVReader::ReadFileAsync(std::string path, int count, RowMaker make) {
  Asset<TextAsset> table = co_await GetTextContextForCsvAsync(path);
  if (!table) {
    // On an empty table prizes pay nothing, until the next start. The first question reads it again.
    if (GameAssetManager::Instance()->HasAsset<TextAsset>(path))
      throw std::runtime_error("it is there, but unreadable");
    Log::Error("ParseCsvFileAsync  GetTextContextForCsvAsync Null at {}", path);
    co_return AnyRows();
  }
  co_return co_await Workers::Run(
      [&, &bytes = table->Data()] { return ParseCSVFileInternal(TextOf(bytes), count, path, make); });
}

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

AnyRows CSVReader::ParseCSVFileInternal(const std::string& content, int count, const std::string& path, RowMaker make) {
  AnyRows rows;
  Csv csv(content);
  if (!csv.Skip()) return rows;  // the record for people
  rows.reserve(count);
  int fieldCount = static_cast<int>(csv.Header().size());
  while (csv.Next()) {
    if (csv.Cells().front().empty())
      Log::Error("CSV parse error: value is null, path: {}, index: {}", path, csv.Index());
    else
      rows.emplace_back(make())->ParseData(csv.Index(), fieldCount, csv.Header(), csv.Cells());
  }
  return rows;
}

}  // namespace TamberUtils
