/*
 * Joins a GoogleTest fixture with a folder that tests write templates into.
 */
#pragma once
#include <gtest/gtest.h>
#include "Tests/Engine/Scene/TemplateFolder.h"

struct SceneTest : testing::Test, TemplateFolder {};
