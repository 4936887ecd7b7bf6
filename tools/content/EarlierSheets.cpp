#include "tools/content/EarlierSheets.h"

#include <cstdio>
#include <filesystem>

#include "engine/files/text/Text.h"

namespace content {
namespace {

std::string ShellQuoted(const std::string& word) { return "'" + Replace(word, "'", "'\\''") + "'"; }

/// Runs git in the file's folder and returns its output, or an empty text if it fails.
std::string Git(const std::string& file, const std::string& words) {
  const std::string folder = std::filesystem::path(file).parent_path();
  FILE* answer = popen(("git -C " + ShellQuoted(folder) + " " + words + " 2>/dev/null").c_str(), "r");
  if (!answer) return "";
  std::string text;
  char part[4096];
  while (const size_t count = std::fread(part, 1, sizeof(part), answer)) text.append(part, count);
  return pclose(answer) == 0 ? text : "";
}

}  // namespace

bool EarlierSheets::HadValueBefore(const Date& day, const Place& place, const std::string& value) {
  const std::string name = "./" + std::filesystem::path(place.File).filename().string();
  if (Git(place.File, "rev-parse " + ShellQuoted("HEAD:" + name)).empty()) return true;
  const auto had = [&](const std::string& commit) { return std::ranges::count(CellsOf(commit, place), value) > 0; };
  // the last commit had another value here, so earlier commits don't matter
  if (Read("HEAD", place.File) && !had("HEAD")) return false;
  // All commits of the file before this day, also from merged branches. Empty if the history begins later, as in a
  // shallow clone.
  const std::string time = day.Text("yyyy-MM-dd HH:mm:ss") + " +0000";
  const std::string commits(
      Trim(Git(place.File, "log --format=%H --before=" + ShellQuoted(time) + " -- " + ShellQuoted(name))));
  return commits.empty() || std::ranges::any_of(Split(commits, '\n'), had);
}

std::shared_ptr<const WrittenSheet> EarlierSheets::Read(const std::string& commit, const std::string& file) {
  const std::string name = commit + ":./" + std::filesystem::path(file).filename().string();
  std::shared_ptr<const WrittenSheet>& sheet = _read[file + " " + name];
  try {
    if (!sheet) sheet = std::make_shared<WrittenSheet>(file, Git(file, "show " + ShellQuoted(name)));
  } catch (const std::runtime_error&) {  // the commit has no such file, or it is a workbook
  }
  return sheet;
}

std::vector<std::string> EarlierSheets::CellsOf(const std::string& commit, const Place& place) {
  std::vector<std::string> cells;
  const std::shared_ptr<const WrittenSheet> sheet = Read(commit, place.File);
  if (!sheet) return cells;
  const auto at = std::ranges::find(sheet->Columns.Cells, place.Column) - sheet->Columns.Cells.begin();
  for (const WrittenSheet::Record& row : sheet->Rows)
    if (at < std::ssize(row.Cells) && CellValue(row.Cells[0]) == place.Key) cells.push_back(CellValue(row.Cells[at]));
  return cells;
}

}  // namespace content
