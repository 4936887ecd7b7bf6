#pragma once
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <string>

/// Returns the project's folder: the nearest folder above the test program that contains the sample server.
inline std::filesystem::path ProjectFolder() {
  const auto program = std::filesystem::read_symlink("/proc/self/exe");
  auto folder = program.parent_path();
  while (!std::filesystem::exists(folder / "tools/server/serve")) {
    if (!folder.has_relative_path()) throw std::runtime_error(program.string() + " lies outside its checkout");
    folder = folder.parent_path();
  }
  return folder;
}

/// Runs the sample server in a process of its own, which ends with this object.
class SampleServer {
 public:
  explicit SampleServer(std::vector<std::string> options = {}) {
    std::string program = ProjectFolder() / "tools/server/serve";
    std::vector<char*> arguments{program.data()};
    for (std::string& option : options) arguments.push_back(option.data());
    arguments.push_back(nullptr);

    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclose(&files, ends[0]);
    posix_spawn_file_actions_addclose(&files, ends[1]);
    int failed = posix_spawn(&_process, program.c_str(), &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    close(ends[1]);
    FILE* said = fdopen(ends[0], "r");
    bool ready = !failed && fscanf(said, "ready %d", &_port) == 1;
    fclose(said);
    if (!ready) throw std::runtime_error("the sample server does not start");
  }
  SampleServer(const SampleServer&) = delete;
  ~SampleServer() {
    kill(_process, SIGTERM);
    waitpid(_process, nullptr, 0);
  }

  int Port() const { return _port; }
  std::string Address(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(_port) + "/" + path;
  }

 private:
  pid_t _process = 0;
  int _port = 0;
};
