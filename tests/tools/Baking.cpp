#include "engine/files/Scratch.h"
#include "engine/files/text/Text.h"
#include "tools/content/Words.h"
#include "tools/content/WrittenSheet.h"

namespace {

namespace fs = std::filesystem;

/// Runs the tools that make assets, in a copy of the project with a single changed file.
class Baking : public Scratch {
 protected:
  static fs::path Project() { return fs::read_symlink("/proc/self/exe").parent_path() / "../.."; }

  /// Replaces the first `text` in the file with `other`, runs the tool, and returns its error message.
  std::string ErrorAfterChange(const std::string& tool, const std::string& file, const std::string& text,
                               const std::string& other) {
    const fs::path project = Project(), copy = Folder + "/" + tool;
    fs::create_directories(copy);
    CopyFolderAsLinksExcept(project, copy, file);
    fs::remove(copy / "tools/baking");
    // Copied and not linked, because the tool finds the project relative to its own file.
    fs::copy(project / "tools/baking", copy / "tools/baking");
    std::string content = Files::ReadText(project / file).value();
    EXPECT_NE(content.find(text), content.npos) << file;
    Files::WriteText(copy / file, content.replace(content.find(text), text.size(), other));
    testing::internal::CaptureStderr();
    const std::string run = "/usr/bin/python3 '" + (copy / "tools/baking/run.py").string() + "' '" + Folder + "/out' ";
    EXPECT_NE(std::system((run + tool).c_str()), 0);
    return testing::internal::GetCapturedStderr();
  }

  /// Runs lines of Python that use the tools' functions for sheets, and returns what they print.
  std::string RunPython(const std::string& lines) const {
    const std::string run = "PYTHONUTF8=1 PYTHONPATH='" + (Project() / "tools").string() +
                            "' /usr/bin/python3 -B -c 'from baking import sheets\n" + lines + "' > '" + Folder +
                            "/printed'";
    EXPECT_EQ(std::system(run.c_str()), 0);
    return Files::ReadText(Folder + "/printed").value_or("");
  }

 private:
  /// Makes a copy of the folder `from` that consists of links. Only the tools and the folders that contain `file`
  /// become real folders, so that files in them can be replaced.
  static void CopyFolderAsLinksExcept(const fs::path& from, const fs::path& to, const fs::path& file) {
    for (const fs::directory_entry& entry : fs::directory_iterator(from)) {
      const fs::path name = entry.path().filename();
      const bool leadsOn = name == *file.begin() && std::next(file.begin()) != file.end();
      if (leadsOn || name == "tools") {
        fs::create_directory(to / name);
        CopyFolderAsLinksExcept(entry, to / name, leadsOn ? file.lexically_relative(name) : fs::path("none"));
      } else if (name != file) {
        fs::create_symlink(fs::absolute(entry), to / name);
      }
    }
  }
};

/// A translation must stay with its English text, even if a new line in a scene has changed the text's id, and if a
/// German spreadsheet has saved the file with semicolons.
TEST_F(Baking, TranslationStaysWithItsEnglishText) {
  Files::WriteText(Folder + "/DE.csv", "TextId;Translation;Note\nid;-;-\nPlot_1;Eins;One\nPlot_2;Zwei;Two\\nlines");
  const std::string told = RunPython(
      "import importlib.machinery, pathlib\n"
      "tool = importlib.machinery.SourceFileLoader(\"translate\", \"" +
      (Project() / "tools/translate").string() +
      "\").load_module()\n"
      "for run in 1, 2: tool.update_sheet(pathlib.Path(\"" +
      Folder + "/DE.csv\"), {\"Plot_1\": \"One\", \"Plot_2\": \"Between\", \"Plot_3\": \"Two lines\"})");
  EXPECT_EQ(Files::ReadText(Folder + "/DE.csv"),
            "TextId,Translation,Note\nid,-,-\nPlot_1,Eins,One\nPlot_2,,Between\nPlot_3,Zwei,Two lines\n");
  EXPECT_TRUE(told.ends_with(": 1 texts to translate\n")) << "the empty translation was not counted: " << told;
}

/// If the disk is full, the old file must stay as it is. It may contain weeks of work.
TEST_F(Baking, FullDiskKeepsExistingFile) {
  const std::string file = Folder + "/DE.csv";
  Files::WriteText(file, "weeks of work");
  RunPython(Format(R"(import pathlib, resource
from baking import write
resource.setrlimit(resource.RLIMIT_FSIZE, (9, 9))
try: write(pathlib.Path("{0}"), "weeks of work and more")
except OSError: pass)",
                   file));
  EXPECT_EQ(Files::ReadText(file), "weeks of work");
}

TEST_F(Baking, ErrorsInSourceFilesNameFileAndLine) {
  const std::string sounds = "assets/Streaming/Sounds/sounds.json", scenes = "assets/Sources/story/scenes.story",
                    lobby = "assets/Sources/house/Lobby.room", stall = "assets/Sources/shop/stall.shop",
                    click = R"("Global/click.wav": {)";
  const std::tuple<const char*, std::string, std::string, std::string, const char*> slips[] = {
      {"sounds", sounds, click, click + "} {", "Expecting"},
      {"sounds", sounds, click, click + "}, \"Global/clack.wav\": {", "Global/click.wav needs a \"kind\""},
      {"sounds", sounds, click, R"("Global/clack.wav": { "kind": "Effects" }, )" + click,
       "the sound Global/clack.wav does not exist"},
      {"house", lobby, "gift\n", "\n", "expected ID MODEL x z"},
      {"house", lobby, "gift\n", "gift special=Yalda\n", "a special look"},
      {"shop", stall, "Gold 6000 ", "Gold 600 ", "coins_purse gives 120 gold for each dollar"},
      {"story", scenes, " | ", " ", "expected ENGLISH | PERSIAN"},
      {"story", scenes, "Ansel wave: Our", "Fenn wave: Our", "Fenn cannot talk before"},
      {"story", scenes, "Lobby\n", "<<<<<<< HEAD\n", "merge conflict"},
      {"story", scenes, "ی", "ي", "ي is an Arabic letter"},
  };
  for (const auto& [tool, file, text, other, told] : slips) {
    const std::string whole = Files::ReadText(Project() / file).value(),
                      said = ErrorAfterChange(tool, file, text, other);
    const std::string place = Format("{0}:{1}: ", file, content::LineOf(whole, whole.find(text)));
    EXPECT_NE(said.find(place + told), said.npos) << place << told << "\n" << said;
    EXPECT_EQ(said.find("Traceback"), said.npos) << said;
    fs::remove_all(Folder + "/" + tool);
  }
}

TEST_F(Baking, InvalidTableRowIsReportedWithFileName) {
  const std::string prices = "assets/Resources/Config/Economy/PurchaseInfo.csv",
                    items = "assets/Resources/Config/Item/ItemBaseInfo.csv",
                    products = "assets/Resources/Config/Economy/ShopInfo.csv";
  const std::tuple<std::string, const char*, const char*, const char*> slips[] = {
      {prices, "\nHelper_1,", "\n# ", ": the row Helper_1 is missing"},
      {items, "\n10006,", "\n10006,,", ":5: this row has 10 cells for 9 columns"},
      {products, ",coffer,700,", ",coffer,,", ":4: coffer has no BonusId"},
  };
  for (const auto& [sheet, text, other, told] : slips) {
    const std::string said = ErrorAfterChange("shop", sheet, text, other);
    EXPECT_NE(said.find(sheet + told), said.npos) << said;
    fs::remove_all(Folder + "/shop");
  }
}

/// A cell must have the same meaning for the tools that make assets and for the builder that packs them.
TEST_F(Baking, ACellMeansTheSameToAllTools) {
  constexpr std::pair<std::string_view, std::string_view> Cells[] = {
      {"''Dec21", "Dec21"}, {"'12-Apr", "12-Apr"}, {"'1,2", "1,2"},  {"'20", "20"},        {"'+1", "+1"},
      {"'1e5", "1e5"},      {"'5 pm", "5 pm"},     {"'=a", "=a"},    {"'Tis 5", "'Tis 5"}, {"'90s", "'90s"},
      {"0٫5", "0.5"},       {"۱٫۵", "۱٫۵"},        {"TRUE", "true"}, {"Dec21", "Dec21"},   {"", ""},
  };
  std::string written, meant;
  for (const auto& [cell, itsMeaning] : Cells) {
    EXPECT_EQ(content::CellValue(std::string(cell)), itsMeaning) << cell;
    written.append(cell) += '\n', meant.append(itsMeaning) += '\n';
  }
  Files::WriteText(Folder + "/cells", written);
  EXPECT_EQ(RunPython("for cell in open(\"" + Folder + "/cells\"): print(sheets.meant(cell))"), meant);
}

/// Spreadsheets leave out empty cells at the end of a row. All tools must still see these cells.
TEST_F(Baking, ARowHasTheSameCellsForAllTools) {
  const std::string sheet = Folder + "/Shop.csv", head = "Id,Goods,Size\n-,-,-\n", rows = "tea,a,1\nmilk,b,\nnut,c";
  Files::WriteText(sheet, head + rows + "\n");
  EXPECT_EQ(content::GameSheet(sheet, {}), head + rows + ",\n");
  EXPECT_EQ(RunPython("sheets.file_of = lambda _: sheets.pathlib.Path(\"" + sheet + "\")\n" +
                      "for row in sheets.rows(\"Shop\"): print(*row.values(), sep=\",\")"),
            rows + ",\n");
}

}  // namespace
