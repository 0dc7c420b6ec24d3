// Standard headers that most files use, compiled once. Each file still includes what it needs.
#pragma once
#include <fmt/format.h>
#include <algorithm>
#include <chrono>
#include <coroutine>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>
