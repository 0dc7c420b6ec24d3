// "file:///tmp/a%20b%23c" for the file "/tmp/a b#c".
#pragma once
#include <fmt/format.h>
#include <cctype>
#include <filesystem>

namespace eng {
inline std::string fileAddress(const std::filesystem::path& file) {
  std::string address = "file://";
  for (const unsigned char c : file.string())
    address += c == '/' || std::isalnum(c) ? std::string(1, static_cast<char>(c)) : fmt::format("%{:02X}", c);
  return address;
}
}  // namespace eng
