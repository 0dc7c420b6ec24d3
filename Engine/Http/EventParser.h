// The format text/event-stream, in pieces that may be cut anywhere.
#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Http/Http.h"

namespace eng {
class EventParser {
 public:
  explicit EventParser(std::size_t largestEvent) : largest_(largestEvent) {}

  // Adds the events that these bytes complete. False: one is too large, and the stream can't go on.
  bool read(std::string_view bytes, std::vector<HttpEvent>& events);

 private:
  void takeLine(std::vector<HttpEvent>& events);
  const std::size_t largest_;
  std::string line_;
  HttpEvent event_;
  bool first_ = true, afterReturn_ = false;
};
}  // namespace eng
