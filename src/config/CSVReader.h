#pragma once
#include "config/CSVData.h"
#include "engine/files/assets/TextAsset.h"

namespace TamberUtils {

/// Rows are shared and never change: who holds one keeps it, also when its sheet has been replaced.
template <class Row>
using Rows = std::vector<Shared<const Row>>;

/// Rows whose class only their maker knows. What is written for these is compiled once, not for each sheet.
using AnyRows = std::vector<Shared<CSVData>>;
using RowMaker = Shared<CSVData> (*)();

/// Turns tables into rows. The first record names the columns, the second is for people and is dropped, and so is, with
/// a log line, a record whose first cell is empty. A damaged table is an error as a whole.
class CSVReader {
 public:
  /// The count is how many rows to expect. A table that cannot be found has none.
  template <class Row>
  static Rows<Row> ParseCSVFile(const std::string& path, int count) {
    return RowsOf<Row>(ReadFile(path, count, &Make<Row>));
  }
  /// Reads, deciphers and parses without holding up a frame.
  template <class Row>
  static Task<Rows<Row>> ParseCsvFileAsync(std::string path, int count) {
    co_return RowsOf<Row>(co_await ReadFileAsync(std::move(path), count, &Make<Row>));
  }
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const std::string& content, int count, const std::string& pathForLog) {
    return RowsOf<Row>(ParseCSVFileInternal(content, count, pathForLog, &Make<Row>));
  }
  /// An enciphered table.
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const Bytes& bytesContent) {
    return ParseCSVFileWithContent<Row>(Decipher(bytesContent), DefaultCapacity, "");
  }

  static AnyRows ReadFile(const std::string& path, int count, RowMaker make);
  static Task<AnyRows> ReadFileAsync(std::string path, int count, RowMaker make);
  template <class Row>
  static Shared<CSVData> Make() {
    return std::make_shared<Row>();
  }
  /// They must all be of that class.
  template <class Row>
  static Rows<Row> RowsOf(AnyRows made) {
    Rows<Row> rows;
    rows.reserve(made.size());
    for (Shared<CSVData>& row : made) rows.push_back(std::static_pointer_cast<const Row>(std::move(row)));
    return rows;
  }

  static std::optional<std::string> GetTextReaderForCSV(const std::string& csvPath);
  /// As it is stored: workers decipher it when they parse it.
  static Task<Asset<TextAsset>> GetTextContextForCsvAsync(std::string csvPath);

  static inline bool useEncrypted = true;
  static constexpr int DefaultCapacity = 4;

 private:
  static std::string TextOf(const Bytes& bytes);
  static std::string Decipher(const Bytes& bytes);
  static AnyRows ParseCSVFileInternal(const std::string& content, int count, const std::string& path, RowMaker make);
};

}  // namespace TamberUtils
