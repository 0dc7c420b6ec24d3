// A folder of templates that are texts in a test itself.
#pragma once
#include <stdlib.h>
#include <filesystem>
#include <fstream>
#include "Engine/Scene/Engine.h"

struct TemplateFolder {
  ~TemplateFolder() { std::filesystem::remove_all(folder); }

  void write(const std::string& name, const std::string& text) const {
    std::filesystem::create_directories((std::filesystem::path(folder) / name).parent_path());
    std::ofstream(folder + "/" + name) << text;
  }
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
  const std::string folder = [] {  // a new one: a program that was ended may have left its own
    std::string name = std::filesystem::temp_directory_path() / "scene-XXXXXX";
    return std::string(::mkdtemp(name.data()));
  }();
};
