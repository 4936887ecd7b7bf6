#include "tools/content/EarlierSheets.h"

#include <cstdio>
#include <filesystem>

#include "engine/files/text/Text.h"

namespace content {
namespace {

std::string Quoted(const std::string& word) { return "'" + Replace(word, "'", "'\\''") + "'"; }

/// What git says in the file's folder; nothing when it fails.
std::string Git(const std::string& file, const std::string& words) {
  const std::string folder = std::filesystem::path(file).parent_path();
  FILE* answer = popen(("git -C " + Quoted(folder) + " " + words + " 2>/dev/null").c_str(), "r");
  if (!answer) return "";
  std::string text;
  char part[4096];
  while (const size_t count = std::fread(part, 1, sizeof(part), answer)) text.append(part, count);
  return pclose(answer) == 0 ? text : "";
}

}  // namespace

bool EarlierSheets::HadBefore(const Date& day, const std::string& file, const std::string& key,
                              const std::string& column, const std::string& cell) {
  if (Git(file, "rev-parse HEAD").empty()) return true;
  // None when the history begins later, as that of a copy does.
  const std::string then(
      Trim(Git(file, "log -1 --format=%H --before=" + Quoted(day.Text("yyyy-MM-dd HH:mm:ss") + " +0000"))));
  return Had("HEAD", file, key, column, cell) && (then.empty() || Had(then, file, key, column, cell));
}

bool EarlierSheets::Had(const std::string& commit, const std::string& file, const std::string& key,
                        const std::string& column, const std::string& cell) {
  const std::string name = commit + ":./" + std::filesystem::path(file).filename().string();
  std::shared_ptr<const WrittenSheet>& sheet = _read[file + " " + name];
  if (!sheet) try {
      sheet = std::make_shared<WrittenSheet>(file, Git(file, "show " + Quoted(name)));
    } catch (const std::runtime_error&) {  // it was not there, or a workbook
      return false;
    }
  const auto at = std::ranges::find(sheet->Columns.Cells, column) - sheet->Columns.Cells.begin();
  return std::ranges::any_of(sheet->Rows, [&](const WrittenSheet::Record& row) {
    return at < std::ssize(row.Cells) && MeantBy(row.Cells[0]) == key && MeantBy(row.Cells[at]) == cell;
  });
}

}  // namespace content
