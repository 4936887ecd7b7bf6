#include "engine/files/Scratch.h"

namespace {

namespace fs = std::filesystem;

/// The tools that make assets, in a project that differs from this one in a single file.
class Baking : public Scratch {
 protected:
  /// What the tool says when the first such text in the file reads otherwise.
  std::string Told(const std::string& tool, const std::string& file, const std::string& text,
                   const std::string& other) {
    const fs::path project = fs::read_symlink("/proc/self/exe").parent_path() / "../..", copy = Folder + "/" + tool;
    fs::create_directories(copy);
    Link(project, copy, file);
    fs::remove(copy / "tools/baking");
    fs::copy(project / "tools/baking", copy / "tools/baking");  // it finds the project by its own place
    std::string content = Files::ReadText(project / file).value();
    EXPECT_NE(content.find(text), content.npos) << file;
    Files::WriteText(copy / file, content.replace(content.find(text), text.size(), other));
    testing::internal::CaptureStderr();
    const std::string run = "/usr/bin/python3 '" + (copy / "tools/baking/run.py").string() + "' '" + Folder + "/out' ";
    EXPECT_NE(std::system((run + tool).c_str()), 0);
    return testing::internal::GetCapturedStderr();
  }

 private:
  /// Real folders lead to the file, and to the tools.
  static void Link(const fs::path& from, const fs::path& to, const fs::path& file) {
    for (const fs::directory_entry& entry : fs::directory_iterator(from)) {
      const fs::path name = entry.path().filename();
      const bool leadsOn = name == *file.begin() && std::next(file.begin()) != file.end();
      if (leadsOn || name == "tools") {
        fs::create_directory(to / name);
        Link(entry, to / name, leadsOn ? file.lexically_relative(name) : fs::path("none"));
      } else if (name != file) {
        fs::create_symlink(fs::absolute(entry), to / name);
      }
    }
  }
};

TEST_F(Baking, WhatPeopleWriteIsToldWithItsLine) {
  const std::string sounds = "assets/Streaming/Sounds/sounds.json", scenes = "assets/Sources/story/scenes.story";
  const std::string click = R"("Global/click.wav": { "kind": "Effects", "gap": 0.04 },)";
  const std::tuple<const char*, std::string, std::string, std::string, const char*> slips[] = {
      {"sounds", sounds, click, R"("Global/click.wav": {})", "sounds.json:4: Expecting"},
      {"sounds", sounds, click, R"("Global/click.wav": {},)", "sounds.json:3: Global/click.wav has no \"kind\""},
      {"sounds", sounds, click, click + R"("Global/clack.wav": { "kind": "Effects" },)", "sounds.json:3: nobody makes"},
      {"house", "assets/Sources/house/Lobby.room", "gift\n", "\n", "Lobby.room:31: expected ID MODEL x z"},
      {"house", "assets/Sources/house/Lobby.room", "gift\n", "gift special=Yalda\n", "Lobby.room:31: a special look"},
      {"story", scenes, " | شنیدی؟ کوچه پُرِ فانوس شده!", "", ": expected ENGLISH | PERSIAN"},
      {"story", scenes, " | شنیدی؟ کوچه پُرِ فانوس شده!", "\n<<<<<<< HEAD\n", ": two people have changed this"},
      {"story", scenes, "شنیدی؟", "شنيدی؟", ": ي is an Arabic letter"},
  };
  for (const auto& [tool, file, text, other, told] : slips) {
    const std::string said = Told(tool, file, text, other);
    EXPECT_NE(said.find(told), said.npos) << said;
    EXPECT_EQ(said.find("Traceback"), said.npos) << said;
    fs::remove_all(Folder + "/" + tool);
  }
}

}  // namespace
