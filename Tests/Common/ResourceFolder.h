// An engine whose built-in resources are texts in the test itself.
#pragma once
#include "Engine/Application/Resources.h"
#include "Engine/Scene/Engine.h"
#include "Tests/Engine/Base/TestFolder.h"

struct ResourceFolder : TestFolder {
  eng::Engine engine{std::make_shared<eng::Library>(folder.string())};
  eng::Context::Scope scope{engine};
  std::string log;

  ResourceFolder() {
    engine.log.target = [this](eng::LogLevel, const std::string& text) { log += text + '\n'; };
    engine.provide(std::make_unique<eng::Resources>(folder));
  }
};
