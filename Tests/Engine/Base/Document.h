// Holds documents to their word: each C++ example in them stands in a test, which compiles it.
//
//   EXPECT_EQ(Document("Common/README.md").examplesMissingIn({__FILE__}), Examples());
//
// An example is a code block, piece by piece between its empty lines, or whatever stands between backticks and calls
// something; in a header it is each line that its comments set further in. Blanks and comments don't count, and "..."
// stands for anything.
#pragma once
#include <gtest/gtest.h>
#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <vector>

using Examples = std::vector<std::string>;

class Document {
 public:
  explicit Document(const std::string& path) : isHeader_(path.ends_with(".h")), text_(contents(path)) {}

  std::string block(const std::string& language) const {  // the first one
    const auto from = text_.find("```" + language) + 3 + language.size();
    return text_.substr(from, text_.find("```", from) - from);
  }
  Examples examplesMissingIn(const Examples& files) const {
    std::string code;
    for (const std::string& file : files)
      code += bare(contents(file));
    Examples missing = examples();
    std::erase_if(missing, [&](const std::string& example) { return standsIn(code, example); });
    return missing;
  }
  Examples templates() const {  // whole elements between backticks
    Examples all = inlined();
    std::erase_if(all, [](const std::string& each) {
      return !each.starts_with("<") || (each.find("/>") == each.npos && each.find("</") == each.npos);
    });
    return all;
  }

 private:
  static std::string contents(const std::string& path) {
    std::ifstream file("Sources/" + path);  // beside the test programs: a link to the project's folder
    if (!file)
      throw std::runtime_error("There is no " + path);
    return {std::istreambuf_iterator<char>(file), {}};
  }
  static Examples split(const std::string& text, const std::string& at) {
    Examples parts;
    for (std::size_t from = 0, to = 0; to != text.npos; from = to + at.size()) {
      to = text.find(at, from);
      parts.push_back(text.substr(from, to - from));
    }
    return parts;
  }
  static Examples everySecond(const Examples& parts, std::size_t from) {
    Examples all;
    for (std::size_t i = from; i < parts.size(); i += 2)
      all.push_back(parts[i]);
    return all;
  }
  Examples inlined() const {
    Examples all;
    for (const std::string& prose : everySecond(split(text_, "```"), 0))
      std::ranges::move(everySecond(split(prose, "`"), 1), std::back_inserter(all));
    return all;
  }
  Examples examples() const {
    if (isHeader_) {
      Examples all = split(text_, "\n");
      std::erase_if(all, [](const std::string& line) { return !line.starts_with("//   "); });
      for (std::string& line : all)
        line.erase(0, 5);
      return all;
    }
    Examples all = inlined();
    std::erase_if(all, [](const std::string& each) { return each.find('(') == each.npos || each.starts_with("<"); });
    for (const std::string& block : everySecond(split(text_, "```"), 1))
      if (block.starts_with("cpp\n"))
        std::ranges::move(split(block.substr(4), "\n\n"), std::back_inserter(all));
    return all;
  }
  static std::string bare(const std::string& text) {  // without comments and blanks
    std::string all;
    for (std::string line : split(text, "\n")) {
      if (line.starts_with("//"))
        continue;
      line.resize(std::min(line.size(), line.find(" //")));
      std::erase_if(line, [](unsigned char c) { return std::isspace(c); });
      all += line;
    }
    return all;
  }
  static bool standsIn(const std::string& code, const std::string& example) {
    std::string wanted = bare(example);
    if (wanted.ends_with("()"))  // prose names a function so, whatever it takes
      wanted.pop_back();
    std::size_t at = 0;
    for (const std::string& part : split(wanted, "...")) {
      at = code.find(part, at);
      if (at == code.npos)
        return false;
    }
    return true;
  }
  const bool isHeader_;
  const std::string text_;
};
