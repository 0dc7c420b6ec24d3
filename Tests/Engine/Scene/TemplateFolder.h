// A folder of templates that are texts in a test itself.
#pragma once
#include "Engine/Scene/Engine.h"
#include "Tests/Engine/Base/TestFolder.h"

struct TemplateFolder : TestFolder {
  std::shared_ptr<eng::Library> library(eng::Library::Side side = eng::Library::Client,
                                        std::vector<std::string> themes = {}) const {
    return std::make_shared<eng::Library>(folder, side, std::move(themes));
  }
  // The error that reading the text as a template ends with.
  std::string error(const std::string& text, eng::Library::Side side = eng::Library::Client,
                    std::vector<std::string> themes = {}) const {
    write("bad.xml", text);
    try {
      library(side, std::move(themes))->find("bad.xml");
    } catch (const std::exception& e) {
      return e.what();
    }
    return "no error";
  }
};
