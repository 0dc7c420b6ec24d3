#pragma once
#include <string>
#include <typeinfo>

namespace eng {
std::string typeName(const std::type_info& type);  // as the source writes it: "eng::JsonError"
}  // namespace eng
