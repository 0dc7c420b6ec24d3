// An engine whose built-in resources are texts in the test itself.
#pragma once
#include <unistd.h>
#include <fstream>
#include "Engine/Application/Resources.h"
#include "Engine/Scene/Engine.h"

struct ResourceFolder {
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("resources-of-common-" + std::to_string(getpid()));
  eng::Engine engine{std::make_shared<eng::Library>(folder.string())};
  eng::Context::Scope scope{engine};
  std::string log;

  ResourceFolder() {
    std::filesystem::remove_all(folder);
    engine.log.target = [this](eng::LogLevel, const std::string& text) { log += text + '\n'; };
    engine.provide(std::make_unique<eng::Resources>(folder));
  }
  ~ResourceFolder() { std::filesystem::remove_all(folder); }

  void write(const std::filesystem::path& path, const std::string& content) const {
    std::filesystem::create_directories((folder / path).parent_path());
    std::ofstream(folder / path) << content;
  }
};
