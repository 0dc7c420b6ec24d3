// A program that the build has put beside the tests, started as a player or a server's keeper would.
#pragma once
#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <array>
#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

class StartedProgram {
 public:
  explicit StartedProgram(const std::string& name, std::vector<std::string> arguments = {}) {
    arguments.insert(arguments.begin(), std::filesystem::read_symlink("/proc/self/exe").replace_filename(name));
    std::vector<char*> words;
    for (std::string& argument : arguments)
      words.push_back(argument.data());
    words.push_back(nullptr);
    int ends[2];
    if (::pipe2(ends, O_CLOEXEC) != 0)
      throw std::runtime_error("no pipe");
    posix_spawn_file_actions_t files;
    ::posix_spawn_file_actions_init(&files);
    ::posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    ::posix_spawn_file_actions_adddup2(&files, ends[1], STDERR_FILENO);
    const int error = ::posix_spawn(&id_, words[0], &files, nullptr, words.data(), environ);
    ::posix_spawn_file_actions_destroy(&files);
    ::close(ends[1]);
    output_ = ends[0];
    if (error != 0)
      throw std::runtime_error("can't start " + arguments[0]);
  }
  StartedProgram(const StartedProgram&) = delete;
  ~StartedProgram() {
    if (id_ > 0) {
      ::kill(id_, SIGKILL);
      ::waitpid(id_, nullptr, 0);
    }
    ::close(output_);
  }

  // The rest of the first line that has `words`. Throws with the whole log if none comes.
  std::string lineAfter(const std::string& words) {
    const auto end = std::chrono::steady_clock::now() + kPatience;
    for (;;) {
      if (const auto at = log_.find(words); at != log_.npos)
        if (const auto lineEnd = log_.find('\n', at); lineEnd != log_.npos)
          return log_.substr(at + words.size(), lineEnd - at - words.size());
      if (std::chrono::steady_clock::now() > end || !read())
        throw std::runtime_error("the program never said '" + words + "':\n" + log_);
    }
  }
  int stop(int signal = SIGTERM) {  // tells the exit code, or the signal that has ended it as a negative number
    ::kill(id_, signal);
    return end();
  }
  int end() {  // waits for it, and for all that it still has to do
    const auto end = std::chrono::steady_clock::now() + kPatience;
    while (read())
      if (std::chrono::steady_clock::now() > end)
        throw std::runtime_error("the program does not end:\n" + log_);
    int status = 0;
    ::waitpid(std::exchange(id_, 0), &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
  }
  const std::string& log() const { return log_; }

 private:
  static constexpr std::chrono::minutes kPatience{4};  // a busy machine is slow

  bool read() {  // waits for more output for a moment; false after the last
    pollfd waiting{output_, POLLIN, 0};
    if (::poll(&waiting, 1, 1000) <= 0)
      return true;
    std::array<char, 4096> bytes;
    const auto count = ::read(output_, bytes.data(), bytes.size());
    log_.append(bytes.data(), static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
    return count > 0;
  }
  pid_t id_ = 0;
  int output_ = -1;
  std::string log_;
};
