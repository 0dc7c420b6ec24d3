/*
 * Reads whole files and replaces them in one step, throwing errors of the system as
 * std::system_error. Descriptor closes its file on every way out, also when fail throws.
 * replaceFile writes a temporary file and renames it over the target, so a reader finds the old
 * content or the new, not a half-written one. whyNotSaved turns an error into a sentence for the
 * player.
 */
#include "Engine/Application/Files.h"
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <cerrno>
#include <cstdlib>
#include <system_error>

namespace eng {
namespace {
[[noreturn]] void fail(const std::filesystem::path& file) {
  throw std::system_error(errno, std::generic_category(), file.string());
}
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0)
      ::close(number);
  }
};
}  // namespace

std::filesystem::path besideProgram(std::string_view name) {
  return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name);
}

std::optional<std::string> readFile(const std::filesystem::path& file) {
  const Descriptor from{::open(file.c_str(), O_RDONLY | O_CLOEXEC)};
  if (from.number < 0) {
    // A missing file is an answer, not an error; other failures throw.
    if (errno == ENOENT || errno == ENOTDIR)
      return {};
    fail(file);
  }
  struct stat facts{};
  if (::fstat(from.number, &facts) != 0)
    fail(file);
  // For 10 bytes the buffer has 11: the first read gives 10, the second still has room and gives
  // 0, the end, without growing.
  std::string content(static_cast<std::size_t>(facts.st_size) + 1, '\0');  // to see its end
  std::size_t size = 0;
  for (;;) {
    if (size == content.size())
      content.resize(size + 4096);  // it has grown, or tells no size
    const ssize_t n = ::read(from.number, content.data() + size, content.size() - size);
    if (n < 0 && errno == EINTR)
      continue;
    if (n < 0)
      fail(file);
    if (n == 0)
      break;
    size += static_cast<std::size_t>(n);
  }
  content.resize(size);
  return content;
}

void replaceFile(const std::filesystem::path& file, std::string_view content) {
  if (file.has_parent_path())
    std::filesystem::create_directories(file.parent_path());
  // In the same folder, because rename can't cross file systems.
  std::string beside = file.string() + ".XXXXXX";
  const Descriptor to{::mkostemp(beside.data(), O_CLOEXEC)};
  if (to.number < 0)
    fail(file);
  const auto giveUp = [&] {
    // unlink may change errno, which fail reads.
    const int reason = errno;
    ::unlink(beside.c_str());
    errno = reason;
    fail(file);
  };
  while (!content.empty()) {
    const ssize_t n = ::write(to.number, content.data(), content.size());
    if (n < 0 && errno != EINTR)
      giveUp();
    // A write may take only a part; after EINTR nothing is removed and the same bytes are tried
    // again.
    content.remove_prefix(n < 0 ? 0 : static_cast<std::size_t>(n));
  }
  // The content must reach the disk before the rename, or a power cut could leave the name on an
  // incomplete file.
  if (::fsync(to.number) != 0 || ::rename(beside.c_str(), file.c_str()) != 0)
    giveUp();
}
std::string whyNotSaved(const std::exception& problem) {
  const auto* system = dynamic_cast<const std::system_error*>(&problem);
  switch (system ? system->code().value() : 0) {
    case ENOSPC:
    case EDQUOT: return "The disk is full. The game goes on, and is saved once there is room.";
    case EROFS: return "The disk can only be read. The game goes on, but it isn't saved.";
    default: return std::string("The game goes on, but it can't be saved: ") + problem.what();
  }
}
}  // namespace eng
