// Whole files. An error names the file and the system's reason.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace eng {
std::filesystem::path besideProgram(std::string_view name);  // the path of a file in its folder

std::optional<std::string> readFile(const std::filesystem::path& file);  // nothing when there is no such file

// Writes beside the file and then takes its place, so that it never stands there by halves. Only its owner can read it.
// Missing folders are made.
void replaceFile(const std::filesystem::path& file, std::string_view content);
std::string whyNotSaved(const std::exception& problem);  // for the player
}  // namespace eng
