// For tests that hold the example of a README, word by word, and try it.
#pragma once
#include <gtest/gtest.h>
#include <fstream>

struct Readme {
  explicit Readme(const std::string& path) : text(contents(path)) {}

  std::string block(const std::string& language) const {
    const auto from = text.find("```" + language) + 3 + language.size();
    return text.substr(from, text.find("```", from) - from);
  }
  // Line breaks and indentation may differ.
  bool codeStandsIn(const std::string& test) const {
    return withoutBlanks(contents(test)).find(withoutBlanks(block("cpp"))) != std::string::npos;
  }
  const std::string text;  // empty if the build folder lies elsewhere

 private:
  static std::string contents(const std::string& path) {
    std::ifstream file("../../" + path);
    return {std::istreambuf_iterator<char>(file), {}};
  }
  static std::string withoutBlanks(std::string text) {
    std::erase_if(text, [](unsigned char c) { return std::isspace(c); });
    return text;
  }
};
