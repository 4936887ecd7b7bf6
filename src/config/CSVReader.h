#pragma once
#include "config/CSVData.h"
#include "engine/files/assets/TextAsset.h"

namespace TamberUtils {

/// Rows are shared and read-only. A row stays valid as long as it is in use, even if its sheet is loaded again.
template <class Row>
using Rows = std::vector<Shared<const Row>>;

/// Rows of any class. The functions that use this type are compiled once, not once for each row class.
using AnyRows = std::vector<Shared<CSVData>>;
using RowMaker = Shared<CSVData> (*)();

/// Converts CSV tables to rows. The first row of a table contains the names of the columns. The second row describes
/// the columns and is skipped. A row with an empty first cell is logged and skipped. Throws if the table is damaged.
class CSVReader {
 public:
  /// `expectedRows` is the expected number of rows. Returns no rows if the table doesn't exist.
  template <class Row>
  static Rows<Row> ParseCSVFile(const std::string& path, int expectedRows) {
    return CastRows<Row>(ReadFile(path, expectedRows, &MakeRow<Row>));
  }
  /// Loads, decrypts and parses the table without blocking the main thread.
  template <class Row>
  static Task<Rows<Row>> ParseCsvFileAsync(std::string path, int expectedRows) {
    co_return CastRows<Row>(co_await ReadFileAsync(std::move(path), expectedRows, &MakeRow<Row>));
  }
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const std::string& content, int expectedRows,
                                           const std::string& pathForLog) {
    return CastRows<Row>(ParseCSVFileInternal(content, expectedRows, pathForLog, &MakeRow<Row>));
  }
  /// Parses an encrypted table.
  template <class Row>
  static Rows<Row> ParseCSVFileWithContent(const Bytes& bytesContent) {
    return ParseCSVFileWithContent<Row>(Decipher(bytesContent), DefaultCapacity, "");
  }

  static AnyRows ReadFile(const std::string& path, int expectedRows, RowMaker make);
  static Task<AnyRows> ReadFileAsync(std::string path, int expectedRows, RowMaker make);
  template <class Row>
  static Shared<CSVData> MakeRow() {
    return std::make_shared<Row>();
  }
  /// Casts the rows to their class. All of them must be of class Row.
  template <class Row>
  static Rows<Row> CastRows(AnyRows made) {
    Rows<Row> rows;
    rows.reserve(made.size());
    for (Shared<CSVData>& row : made) rows.push_back(std::static_pointer_cast<const Row>(std::move(row)));
    return rows;
  }

  /// Returns the decoded text of the table, or nullopt if the table doesn't exist.
  static std::optional<std::string> GetTextReaderForCSV(const std::string& csvPath);
  /// Returns the encrypted file. A worker thread decrypts it later, when it parses the table.
  static Task<Asset<TextAsset>> GetTextContextForCsvAsync(std::string csvPath);

  static inline bool useEncrypted = true;
  static constexpr int DefaultCapacity = 4;

 private:
  static std::string DecodeText(const Bytes& bytes);
  static std::string Decipher(const Bytes& bytes);
  static AnyRows ParseCSVFileInternal(const std::string& content, int expectedRows, const std::string& path,
                                      RowMaker make);
};

}  // namespace TamberUtils
