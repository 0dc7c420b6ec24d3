/*
 * Cuts a byte stream into lines, gathers their fields into an event until an empty line completes
 * it, and keeps an unfinished line and a pending return between calls of `read`.
 */
#include "Engine/Http/EventParser.h"
#include <algorithm>
#include <utility>

namespace eng {
bool EventParser::read(std::string_view bytes, std::vector<HttpEvent>& events) {
  while (!bytes.empty()) {
    if (std::exchange(afterReturn_, false) && bytes.front() == '\n') {  // "\r\n" is one end of a line
      bytes.remove_prefix(1);
      continue;
    }
    const std::size_t end = std::min(bytes.find_first_of("\r\n"), bytes.size());
    // Tested before the piece is added, so that a line without an end can't grow past the limit.
    if (line_.size() + end + event_.data.size() + event_.name.size() > largest_)
      return false;
    line_ += bytes.substr(0, end);
    if (end == bytes.size())
      return true;
    afterReturn_ = bytes[end] == '\r';
    bytes.remove_prefix(end + 1);
    takeLine(events);
    line_.clear();
  }
  return true;
}
void EventParser::takeLine(std::vector<HttpEvent>& events) {
  std::string_view line = line_;
  if (std::exchange(first_, false) && line.starts_with("\xEF\xBB\xBF"))
    line.remove_prefix(3);
  if (line.empty()) {
    // The lines "data: a" and "data: b" have left "a", "b" and a line feed behind each. An event
    // with a name but no data is dropped.
    if (!event_.data.empty()) {
      event_.data.pop_back();  // the end of its last line
      events.push_back(std::move(event_));
    }
    event_ = {};
    return;
  }
  const std::size_t colon = std::min(line.find(':'), line.size());
  const std::string_view field = line.substr(0, colon);
  std::string_view value = line.substr(std::min(colon + 1, line.size()));
  if (value.starts_with(' '))
    value.remove_prefix(1);
  if (field == "data")
    (event_.data += value) += '\n';
  else if (field == "event")
    event_.name = value;
}
}  // namespace eng
