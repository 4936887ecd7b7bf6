#include "engine/files/Scratch.h"

namespace {

namespace fs = std::filesystem;

/// Runs tools/records in a small project with a git repository.
class RecordsTool : public Scratch {
 protected:
  /// Runs shell commands in the project, and then the tool. Returns the tool's output, which ends with "goes on" if it
  /// allows a build.
  std::string RunTool(const std::string& steps) const {
    const std::string tool = fs::read_symlink("/proc/self/exe").parent_path() / "../../tools/records";
    const std::string file = Folder + "/steps", told = Folder + "/told";
    Files::WriteText(file, "rm -rf '" + Folder + "/project' && mkdir '" + Folder + "/project' && cd $_\n" +
                               "mkdir tools && cp '" + tool + "' tools\n" + Project + steps +
                               "\n(tools/records && echo goes on) >'" + told + "' 2>&1");
    std::system(("bash '" + file + "' >/dev/null 2>&1").c_str());
    return Files::ReadText(told).value_or("");
  }

 private:
  static constexpr const char* Project = R"(
    export GIT_{AUTHOR,COMMITTER}_NAME=Sara GIT_{AUTHOR,COMMITTER}_EMAIL=sara@home
    record() { mkdir -p released/$1 && echo $1 >released/$1/files.txt; }
    release() { record $1 && git add . && git commit -qm $1; }
    git init -q && release 1.0.0 && git branch hotfix
)";
};

TEST_F(RecordsTool, MissingReleaseRecordsAreFoundOnAnyBranch) {
  if (std::system("git --version >/dev/null 2>&1") != 0) GTEST_SKIP() << "needs git";
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"", "", true},
      {"release 1.0.1; git checkout -q hotfix", " -- released/1.0.1\n", false},
      {"release 1.0.1; git revert --no-edit HEAD", " -- released/1.0.1\n", false},
      {"release 1.0.1; git revert --no-edit HEAD; $(tools/records 2>&1 | tail -1)",
       "Not committed yet: released/1.0.1\n", true},
      {"record 1.0.1", "Not committed yet: released/1.0.1\n", true},
      {"rm -r .git", "", true},
      {"rm -r .git; echo gitdir: /moved/away >.git", "/moved/away", false},
      {"rm -r .git; git init -q", "Not committed yet: released/\n", true},
  };
  for (const auto& [steps, told, goesOn] : cases) {
    const std::string said = RunTool(steps);
    EXPECT_NE(said.find(told), said.npos) << steps << "\n" << said;
    EXPECT_EQ(said.ends_with("goes on\n"), goesOn) << steps << "\n" << said;
  }
}

}  // namespace
