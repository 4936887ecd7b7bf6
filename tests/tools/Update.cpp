#include "engine/files/Scratch.h"

namespace {

namespace fs = std::filesystem;

/// tools/update, in a project whose builds only say so.
class UpdateTool : public Scratch {
 protected:
  /// What it says after these commands.
  std::string Told(const std::string& steps) const {
    const std::string tool = fs::read_symlink("/proc/self/exe").parent_path() / "../../tools/update";
    const std::string file = Folder + "/steps", told = Folder + "/told";
    Files::WriteText(file, "rm -rf '" + Folder + "/project' && mkdir '" + Folder + "/project' && cd $_\n" +
                               "mkdir -p tools build/release && cp '" + tool + "' tools\n" + Project + steps +
                               "\ntools/update >'" + told + "' 2>&1");
    std::system(("bash '" + file + "' >/dev/null 2>&1").c_str());
    return Files::ReadText(told).value_or("");
  }

 private:
  static constexpr const char* Project = R"(
    export GIT_{AUTHOR,COMMITTER}_NAME=Sara GIT_{AUTHOR,COMMITTER}_EMAIL=sara@home
    printf '#!/bin/sh\necho built\n' >tools/setup && chmod +x tools/setup
    printf 'folder\n-DRELEASE=ON\n' >build/release/options && echo build >.gitignore
    record() { mkdir -p released/$1 && echo $1 >released/$1/files.txt; }
    release() { record $1 && git add . && git commit -qm $1; }
    git init -q && release 1.0.0 && git branch hotfix
)";
};

TEST_F(UpdateTool, KnowsWhatOthersHaveGivenToPlayers) {
  if (std::system("git --version >/dev/null 2>&1") != 0) GTEST_SKIP() << "nobody commits here";
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"", "-DRELEASE=ON\nbuilt", true},
      {"release 1.0.1; git checkout -q hotfix", " -- released/1.0.1", false},
      {"release 1.1.0; git rm -qr released/1.1.0; git commit -qm 'nobody has got it'; git checkout -q hotfix",
       "-DRELEASE=ON\nbuilt", true},
      {"record 1.0.1", "nobody else knows of it: released/1.0.1\nbuilt", true},
      {"record 1.0.1; git add .", "nobody else knows of it: released/1.0.1\nbuilt", true},
      {"rm -r .git", "-DRELEASE=ON\nbuilt", true},
      {"rm -r .git; echo gitdir: /moved/away >.git", "/moved/away", false},
      {"rm -r .git; git init -q", "nobody else knows of it: released/\nbuilt", true},
  };
  for (const auto& [steps, told, isBuilt] : cases) {
    const std::string said = Told(steps);
    EXPECT_NE(said.find(told), said.npos) << steps << "\n" << said;
    EXPECT_EQ(said.ends_with("built\n"), isBuilt) << steps << "\n" << said;
  }
}

}  // namespace
