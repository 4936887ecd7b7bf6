#pragma once
#include "config/CSVData.h"
#include "engine/files/assets/TextAsset.h"

namespace TamberUtils {

/// Rows are shared and never change: who holds one keeps it, also when its sheet has been replaced.
template <class Row>
using Rows = std::vector<Shared<const Row>>;

/// Turns tables into rows. The first record names the columns, the second is for people and is dropped, and so is, with
/// a log line, a record whose first cell is empty. A damaged table is an error as a whole.
class CSVReader {
 public:
  /// The count is how many rows to expect. A table that cannot be found has none.
  template <class Row>
  static Rows<Row> ParseCSVFile(const std::string& path, int count) {
    std::optional<std::string> text = GetTextReaderForCSV(path);
    return text ? ParseCSVFileWithContent<Row>(*text, count, path) : Rows<Row>();
  }
  /// Reads, deciphers and parses without holding up a frame.
  template <class Row>
  static Task<Rows<Row>> ParseCsvFileAsync(std::string path, int count) {
    Asset<TextAsset> table = co_await GetTextContextForCsvAsync(path);
    if (!table) {
      Log::Error("ParseCsvFileAsync  GetTextContextForCsvAsync Null at {}", path);
      co_return Rows<Row>();
    }
    co_return co_await Workers::Run(
        [&, &bytes = table->Data()] { return ParseCSVFileWithContent<Row>(TextOf(bytes), count, path); });
  }
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const std::string& content, int count, const std::string& pathForLog) {
    Rows<Row> rows;
    rows.reserve(count);
    ParseCSVFileInternal(content, pathForLog, [&]() -> CSVData& {
      auto row = std::make_shared<Row>();
      rows.push_back(row);
      return *row;
    });
    return rows;
  }
  /// An enciphered table.
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const Bytes& bytesContent) {
    return ParseCSVFileWithContent<Row>(Decipher(bytesContent), DefaultCapacity, "");
  }

  static std::optional<std::string> GetTextReaderForCSV(const std::string& csvPath);
  /// As it is stored: workers decipher it when they parse it.
  static Task<Asset<TextAsset>> GetTextContextForCsvAsync(std::string csvPath);

  static inline bool useEncrypted = true;
  static constexpr int DefaultCapacity = 4;

 private:
  static std::string TextOf(const Bytes& bytes);
  static std::string Decipher(const Bytes& bytes);
  static void ParseCSVFileInternal(const std::string& content, const std::string& path,
                                   const std::function<CSVData&()>& addRow);
};

}  // namespace TamberUtils
