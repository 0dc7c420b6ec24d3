/*
 * Feeds bytes of event streams to the parser and compares the completed events, written as
 * name(data), or whether read still accepts the stream.
 */
#include <gtest/gtest.h>
#include "Engine/Http/EventParser.h"

using namespace eng;

namespace {
std::string seen(const std::vector<HttpEvent>& events) {
  std::string text;
  for (const HttpEvent& event : events)
    text += event.name + "(" + event.data + ")";
  return text;
}

TEST(EventParser, EventsAreTheSameWhereverTheBytesAreCut) {
  const std::string_view stream =
      "\xEF\xBB\xBF"
      "data: one\n\n"
      ": a remark\nid: 7\nretry: 10\n\n"          // without data there is no event
      "event: named\r\ndata:two\r\ndata\r\n\r\n"  // two lines, one of them empty
      "data:  a:b \r\r"                           // one blank belongs to the format
      "\n\ndata: never completed";
  const std::string expected = "(one)named(two\n)( a:b )";
  // Both ends are included, so one of the reads is empty at cut 0 and at the full length. Cuts
  // also fall inside the byte order mark and between \r and \n.
  for (std::size_t cut = 0; cut <= stream.size(); ++cut) {
    EventParser parser(100);
    std::vector<HttpEvent> events;
    parser.read(stream.substr(0, cut), events);
    parser.read(stream.substr(cut), events);
    EXPECT_EQ(seen(events), expected) << "cut at " << cut;
  }
}
TEST(EventParser, AnEventHasALimitThatTheStreamAsAWholeHasNot) {
  std::vector<HttpEvent> events;
  EventParser parser(20);
  for (int i = 0; i < 100; ++i)
    EXPECT_TRUE(parser.read("data: 0123456789\n\n", events));
  EXPECT_EQ(events.size(), 100u);
  // Without a blank line both data lines belong to one event, whose data alone would be 10 + 1 +
  // 10 = 21 bytes.
  EXPECT_TRUE(parser.read("data: 0123456789\n", events));
  EXPECT_FALSE(parser.read("data: 0123456789\n", events));

  EventParser endless(20);
  // An unfinished line counts as well, or it could grow without end.
  EXPECT_FALSE(endless.read("data: and no end of the line", events));
}
}  // namespace
