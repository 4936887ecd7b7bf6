/*
 * Finds a table, decodes its text and creates one row object for each usable line. The synchronous
 * path looks for an asset first and then for a plain file, and parses on the calling thread. The
 * asynchronous path uses only the asset and leaves decoding and parsing to a worker. Both end in
 * ParseCSVFileInternal(), which knows the row class only through `make`.
 */
#include "config/CSVReader.h"

#include "config/LuaScriptCrypto.h"
#include "content/GameAssetManager.h"
#include "engine/files/Files.h"
#include "engine/files/text/Csv.h"

namespace TamberUtils {

AnyRows CSVReader::ReadFile(const std::string& path, int expectedRows, RowMaker make) {
  std::optional<std::string> text = GetTextReaderForCSV(path);
  return text ? ParseCSVFileInternal(*text, expectedRows, path, make) : AnyRows();
}

// `path` is taken by value because the coroutine still needs it after it was suspended, when the
// caller's string may be gone.
Task<AnyRows> CSVReader::ReadFileAsync(std::string path, int expectedRows, RowMaker make) {
  Asset<TextAsset> table = co_await GetTextContextForCsvAsync(path);
  if (!table) {
    // The file exists but can't be read. Throw, because an empty table would be cached, and rewards would be empty
    // until the game is restarted. After an exception, the next access loads the table again.
    if (GameAssetManager::Instance()->HasAsset<TextAsset>(path))
      throw std::runtime_error("it is there, but unreadable");
    Log::Error("ParseCsvFileAsync  GetTextContextForCsvAsync Null at {}", path);
    co_return AnyRows();
  }
  // The references stay valid because `table` and the parameters live in the coroutine, which
  // waits here until the worker has finished.
  co_return co_await Workers::Run(
      [&, &bytes = table->Data()] { return ParseCSVFileInternal(DecodeText(bytes), expectedRows, path, make); });
}

std::optional<std::string> CSVReader::GetTextReaderForCSV(const std::string& csvPath) {
  if (csvPath.empty()) return std::nullopt;
  if (Asset<TextAsset> table = GameAssetManager::Instance()->LoadAsset<TextAsset>(csvPath)) {
    GameAssetManager::Instance()->RemoveCache(csvPath);  // not needed again: the parsed sheet is cached
    return DecodeText(table->Data());
  }
  // The extension depends on the same flag as DecodeText(), so the file found is decoded in the
  // matching way.
  if (std::optional<Bytes> file = Files::Read(csvPath + (useEncrypted ? ".bytes" : ".csv"))) return DecodeText(*file);
  Log::Error("Can not find csv at {}", csvPath);
  return std::nullopt;
}

Task<Asset<TextAsset>> CSVReader::GetTextContextForCsvAsync(std::string csvPath) {
  if (csvPath.empty()) co_return nullptr;
  Asset<TextAsset> table = co_await GameAssetManager::Instance()->LoadAssetAsync<TextAsset>(csvPath);
  GameAssetManager::Instance()->RemoveCache(csvPath);
  co_return table;
}

std::string CSVReader::DecodeText(const Bytes& bytes) { return useEncrypted ? Decipher(bytes) : DecodeUtf8(bytes); }
std::string CSVReader::Decipher(const Bytes& bytes) { return DecodeUtf8(LuaScriptCrypto::Decrypt(bytes)); }

AnyRows CSVReader::ParseCSVFileInternal(const std::string& content, int expectedRows, const std::string& path,
                                        RowMaker make) {
  AnyRows rows;
  Csv csv(content);
  if (!csv.NextUnchecked()) return rows;  // skip the row that describes the columns
  // Only reserves memory; the table may have more or fewer rows.
  rows.reserve(expectedRows);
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
