// How the values of fields are written in templates: one specialization of TextOf for each kind.
//
// An enumeration says its names once, beside itself, in the order of its values from 0:
//   constexpr const char* names(Align) { return "start middle end"; }
// `names` of an enumeration that belongs to another namespace is found there.
#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>
#include "Engine/Base/Colour.h"
#include "Engine/Base/Geometry.h"

namespace eng {
class Library;
class Template;
struct ClassInfo;
struct TemplateFile;

// The file in which a text stands, with all that the text may refer to.
struct Reading {
  Library& library;
  const TemplateFile& file;
  const void* asset(const ClassInfo& type, std::string_view name) const;  // by name, or the path of a file
  const Template* makes(std::string_view name) const;
  const Colour* colour(std::string_view name) const;
  std::string assets(const ClassInfo& type) const;
  std::string colours() const;
};

template <class T>
struct TextOf;  // bool read(const Reading&, std::string_view, T&); std::string expected(const Reading&);

template <class T>
struct BuiltInText {
  static bool read(const Reading&, std::string_view, T&);
  static std::string expected(const Reading&);
};
template <>
struct TextOf<float> : BuiltInText<float> {};
template <>
struct TextOf<double> : BuiltInText<double> {};
template <>
struct TextOf<int> : BuiltInText<int> {};
template <>
struct TextOf<bool> : BuiltInText<bool> {};
template <>
struct TextOf<std::string> : BuiltInText<std::string> {};
template <>
struct TextOf<Vec2> : BuiltInText<Vec2> {};  // two numbers, or one for both
template <>
struct TextOf<Vec3> : BuiltInText<Vec3> {};
template <>
struct TextOf<Rect> : BuiltInText<Rect> {};
template <>
struct TextOf<Colour> : BuiltInText<Colour> {};
template <>
struct TextOf<const Template*> : BuiltInText<const Template*> {};

int indexIn(const char* names, std::string_view name);  // -1: none
template <class T>
  requires std::is_enum_v<T>
struct TextOf<T> {
  static bool read(const Reading&, std::string_view text, T& value) {
    const int index = indexIn(names(T()), text);
    value = static_cast<T>(index);
    return index >= 0;
  }
  static std::string expected(const Reading&) { return std::string("one of ") + names(T()); }
};
template <class T>
struct TextOf<const T*> {  // a described asset
  static bool read(const Reading& r, std::string_view text, const T*& value) {
    return (value = static_cast<const T*>(r.asset(T::info(), text)));
  }
  static std::string expected(const Reading& r) { return r.assets(T::info()); }
};
std::string_view nextItem(std::string_view& list);  // up to the next comma, without blanks around
template <class T>
struct TextOf<std::vector<T>> {
  static bool read(const Reading& r, std::string_view text, std::vector<T>& value) {
    while (!text.empty())
      if (!TextOf<T>::read(r, nextItem(text), value.emplace_back()))
        return false;
    return true;
  }
  static std::string expected(const Reading& r) { return "a list with commas, each " + TextOf<T>::expected(r); }
};
template <>
struct TextOf<std::vector<bool>>;  // has no elements to refer to: take int
}  // namespace eng
