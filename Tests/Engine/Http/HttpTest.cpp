/*
 * Runs the HTTP client against servers that answer with exact bytes, right or wrong, and checks
 * what is sent, what comes back and when connections close. Answers run on the server's threads,
 * while Http moves on only when the test updates it. Atomic flags order the two sides; they are
 * declared before the server, whose destructor joins its threads while the flags still exist. An
 * outcome of "HttpError 0" means that no whole reply arrived, whereas "refused" means that the
 * request was rejected as an invalid argument.
 */
#include <atomic>
#include <fstream>
#include "Engine/Http/Http.h"
#include "Tests/Engine/Http/FileAddress.h"
#include "Tests/Engine/Http/HttpFixture.h"
#include "Tests/Engine/Http/RawServer.h"

using namespace eng;

namespace {
using HttpTest = HttpFixture;
using Line = RawServer::Line;
// The value is set before the waiting thread is woken. Whoever calls wait(false) later returns at
// once, so it does not matter which side comes first.
void tell(std::atomic<bool>& fact) {
  fact = true;
  fact.notify_all();
}

TEST_F(HttpTest, NothingIsSentButWhatTheRequestSays) {
  // The server sends the request back as the body, so the outcome shows each byte that arrived.
  RawServer server([](Line& line) { line.send(httpAnswer(200, line.request)); });
  Http http;
  const std::string a = server.address(), host = "Host: " + a.substr(7) + "\r\n";
  const std::pair<HttpRequest, std::string> cases[] = {
      {{.address = a + "/a/../b//%2e?x=%20"}, "GET /a/../b//%2e?x=%20 HTTP/1.1\r\n" + host + "\r\n"},
      {{.method = "POST", .address = a}, "POST / HTTP/1.1\r\n" + host + "Content-Length: 0\r\n\r\n"},
      {{.method = "DELETE", .address = a + "/x", .headers = {{"A", "1"}, {"B", ""}, {"A", "2"}}},
       "DELETE /x HTTP/1.1\r\n" + host + "A: 1\r\nB:\r\nA: 2\r\n\r\n"},
      {{.method = "POST", .address = a, .headers = {{"Content-Type", "text/x"}}, .body = std::string("a\0b", 3)},
       "POST / HTTP/1.1\r\n" + host + "Content-Type: text/x\r\nContent-Length: 3\r\n\r\n" + std::string("a\0b", 3)}};
  // The path is sent as given, without resolving dots or escapes. Headers keep their order and
  // repetitions, an empty one is sent as "B:", and a body may contain a zero byte.
  for (const auto& [request, expected] : cases)
    EXPECT_EQ(outcome(http, http.send(request)), "200 " + expected);

  // The boundary between the parts is not known beforehand, so this form is searched for its
  // pieces instead of being compared as a whole.
  const std::string form = outcome(http, http.send({.method = "POST",
                                                    .address = a,
                                                    .headers = {{"Content-Type", "multipart/form-data"}},
                                                    .parts = {{"file", "a\"b.png", "image/png", "PNG"}}}));
  EXPECT_NE(form.find("\r\nContent-Type: multipart/form-data; boundary="), form.npos) << form;
  EXPECT_NE(form.find("Content-Disposition: form-data; name=\"file\"; filename=\"a%22b.png\"\r\n"
                      "Content-Type: image/png\r\n\r\nPNG\r\n--"),
            form.npos)
      << form;
}

TEST_F(HttpTest, WithoutAWholeReplyThereIsAnError) {
  const TestCertificate certificate;
  Http http({.largestReply = 1000}), hasty({.exchange = 0.2});
  // Each call gets a server of its own, which ends with the call, so no connection is left over
  // for the next case.
  const auto outcomeOf = [&](Http& http, RawServer::Answer answer, const TestCertificate* tls = nullptr) {
    RawServer server(std::move(answer), tls);
    return outcome(http, http.send({.address = server.address()}));
  };
  const std::pair<const char*, RawServer::Answer> cases[] = {
      {"cut in the head", [](Line& line) { line.send("HTTP/1.1 200 OK\r\nConte"), line.close(); }},
      {"cut in the body",
       [](Line& line) { line.send("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhel"), line.close(); }},
      {"cut in a chunk",
       [](Line& line) { line.send("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nh"), line.close(); }},
      {"closed at once", [](Line& line) { line.close(); }},
      {"another protocol", [](Line& line) { line.send("+OK ready\r\n\r\n"), line.close(); }},
      {"too large", [](Line& line) { line.send(httpAnswer(200, std::string(1001, 'x'))); }},
      {"too large without a length",
       [](Line& line) { line.send("HTTP/1.1 200 OK\r\n\r\n" + std::string(1001, 'x')), line.waitForEnd(); }}};
  // A reply without a length lasts until the connection closes. In the last case the server keeps
  // it open, so only the limit of 1000 bytes can end the exchange.
  for (const auto& [name, answer] : cases)
    EXPECT_EQ(outcomeOf(http, answer), "HttpError 0") << name;
  // The limit on time covers silence before the first byte as well as silence in the middle of a
  // body.
  for (const char* beginning : {"", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhel"})
    EXPECT_EQ(outcomeOf(hasty, [=](Line& line) { line.send(beginning), line.waitForEnd(); }), "HttpError 0")
        << "silent after: " << beginning;
  const auto greet = [](Line& line) { line.send(httpAnswer(200, "hello")); };
  EXPECT_EQ(outcomeOf(http, greet, &certificate), "HttpError 0") << "a certificate that nobody vouches for";
  // The same certificate is accepted once the client is given it as one to rely on.
  Http trusting({.certificates = certificate.file()});
  RawServer safe(greet, &certificate);
  EXPECT_EQ(outcome(trusting, trusting.send({.address = safe.address()})), "200 hello");
  ::setenv("SSL_CERT_FILE", certificate.file().c_str(), 1);
  // This client was made before the variable was set, so the variable must take effect later than
  // in the constructor.
  EXPECT_EQ(outcomeOf(http, greet, &certificate), "200 hello");
  ::unsetenv("SSL_CERT_FILE");

  std::string gone;
  {
    // The temporary server ends with this statement, which leaves the address of a port that was
    // just closed.
    gone = RawServer([](Line&) {}).address();
  }
  EXPECT_EQ(outcome(http, http.send({.address = gone})), "HttpError 0") << "nobody listens";
}

TEST_F(HttpTest, WhatChangesSomethingIsSentOnce) {
  // Tells whether the error says that the request never went out. A reply would make the question
  // meaningless, so it throws instead.
  const auto wasUnsent = [this](Http& http, HttpRequest request) {
    try {
      result(http, http.send(std::move(request)));
    } catch (const HttpError& e) {
      return e.unsent;
    }
    throw std::logic_error("there was a reply");
  };
  std::atomic<int> sent = 0;
  RawServer server([&](Line& line) {
    if (line.request.starts_with("GET"))
      return line.send(httpAnswer(200, ""));
    // Counted before the connection closes, so the number is up to date when the client's error
    // reaches the test.
    ++sent;
    line.close();
  });
  Http http;
  for (const char* method : {"POST", "DELETE", "PUT", "PATCH"}) {
    // The GET requests run at the same time so that several connections stay open. A request on a
    // reused connection that closes without an answer is where clients tend to try again, and with
    // five left over a repetition would be counted.
    std::vector<Task<HttpReply>> kept;  // each leaves a connection to the server
    for (int i = 0; i < 5; ++i)
      kept.push_back(http.send({.address = server.address()}));
    for (const auto& reply : kept)
      EXPECT_EQ(outcome(http, reply), "200 ");
    sent = 0;
    // The server has read the request, so it must not be reported as unsent even though no answer
    // came.
    EXPECT_FALSE(wasUnsent(http, {.method = method, .address = server.address()}));
    EXPECT_EQ(sent, 1) << method;
  }
  // Here no connection comes about, so the request can be sent again without happening twice.
  EXPECT_TRUE(wasUnsent(http, {.method = "POST", .address = "http://127.0.0.1:1"}));
}

TEST_F(HttpTest, ErrorsTellTheAddressWithoutItsSecrets) {
  Http http;
  const std::string gone = RawServer([](Line&) {}).address();
  try {
    result(http, http.send({.address = "http://user:word@" + gone.substr(7) + "/login?code=secret"}));
    FAIL();
  } catch (const HttpError& e) {
    // The message starts with the plain address and path: the user and password before the host
    // are gone, and so is the query.
    EXPECT_TRUE(std::string(e.what()).starts_with(gone + "/login: ")) << e.what();
    EXPECT_EQ(std::string(e.what()).find("secret"), std::string::npos);
  }
}

TEST_F(HttpTest, WhatCannotBeSentIsRefused) {
  Http http;
  for (const char* address : {"", "example", "/path", "ftp://a/b", "file:///etc/hostname", "http://", "http://a b/"})
    EXPECT_EQ(outcome(http, http.send({.address = address})), "refused") << address;
  // A line break in a name or value would begin a header of its own. The outcome "refused" shows
  // that it was rejected first, since trying this address would give "HttpError 0".
  EXPECT_EQ(outcome(http, http.send({.address = "http://127.0.0.1:1", .headers = {{"A", "1\r\nEvil: 1"}}})), "refused");
  EXPECT_EQ(outcome(http, http.send({.address = "http://127.0.0.1:1", .headers = {{"A\nB", "1"}}})), "refused");
}

TEST_F(HttpTest, RedirectsAndFilesOnlyWhereTheRequestAllowsThem) {
  const TestCertificate certificate;  // any file will do
  const std::string file = fileAddress(certificate.file());
  // "/first" leads to "/last", which answers; other paths lead to the local file.
  RawServer server([&](Line& line) {
    const bool first = line.request.starts_with("GET /first");
    line.send(line.request.starts_with("GET /last")
                  ? httpAnswer(200, "there")
                  : httpAnswer(302, "moved", first ? "Location: /last\r\n" : "Location: " + file + "\r\n"));
  });
  Http http;
  const auto get = [&](std::string address, int redirects, bool files) {
    return outcome(http, http.send({.address = std::move(address), .redirects = redirects, .files = files}));
  };
  // With no redirects allowed the 302 is itself the reply, body included.
  EXPECT_EQ(get(server.address() + "/first", 0, false), "302 moved");
  EXPECT_EQ(get(server.address() + "/first", 1, false), "200 there");
  // Leave to read files covers only the address in the request, not one that a server redirects
  // to.
  EXPECT_EQ(get(server.address() + "/evil", 1, true), "HttpError 0");
  EXPECT_TRUE(get(file, 0, true).starts_with("200 -----BEGIN CERTIFICATE"));
  EXPECT_EQ(get("file:///no/such/file", 0, true), "HttpError 0");
  // A device or a folder is not a file with an end. The escaped letter in the second name must not
  // hide what it is.
  for (const char* endless : {"file:///dev/zero", "file:///dev/ptm%78", "file:///tmp"})
    EXPECT_EQ(get(endless, 0, true), "refused") << endless;
}

TEST_F(HttpTest, AnUpdateTakesItsTimeButHandsOverAtLeastOneReply) {
  RawServer server([](Line& line) { line.send(httpAnswer(200, "")); });
  Http http({.frame = 0.004});
  // Static, so that the clock function can read it without a capture. A reply adds 30,000 ticks,
  // which makes a tick 100 ns.
  static std::int64_t now;  // each reply takes 3 ms to digest
  now = 0;
  context.clock.ticks = [] { return now; };
  int done = 0;
  Tasks tasks;
  // The reply and the counter are parameters, since a coroutine keeps those in its frame. Captures
  // would be lost with the lambda object at the end of the statement.
  for (int i = 0; i < 5; ++i)
    tasks += [](Task<HttpReply> reply, int& done) -> Task<> {
      co_await std::move(reply);
      ++done;
      now += 30'000;
    }(http.send({.address = server.address()}), done);
  int most = 0;
  // Runs before each update, so the difference to the previous count is what a single update
  // handed over.
  updateUntil(http, [&, before = 0]() mutable {
    most = std::max(most, done - std::exchange(before, done));
    return done == 5;
  });
  // After one reply 3 ms of the 4 ms are used, so a second may follow; after that it is 6 ms and
  // the update must stop.
  EXPECT_LE(most, 2);
}

TEST_F(HttpTest, CancellingClosesTheConnectionUnlessTheRequestCompletes) {
  std::atomic<bool> asked = false, closed = false;
  std::atomic<int> served = 0;
  RawServer server([&](Line& line) {
    if (line.request.starts_with("POST")) {
      ++served;
      return line.send(httpAnswer(200, "kept"));
    }
    tell(asked);
    line.waitForEnd();
    tell(closed);
  });
  Http http;
  const auto picture = http.send({.address = server.address()});
  const auto purchase = http.send({.method = "POST", .address = server.address(), .completes = true});
  // Cancelling before the server has the request would not test the closing of a connection in
  // use.
  asked.wait(false);
  picture.cancel();
  purchase.cancel();
  // The picture ends at once, while the purchase goes on to its reply because it was sent with
  // completes.
  EXPECT_FALSE(picture.running());
  EXPECT_TRUE(purchase.running());
  http.update();
  updateUntil(http, [&] { return !purchase.running(); });
  EXPECT_EQ(served, 1);
  // Returns only when the server's waitForEnd has seen the cancelled connection end.
  closed.wait(false);
}

TEST_F(HttpTest, ProgressIsToldWhileSomebodyWaits) {
  std::atomic<bool> goOn = false;
  RawServer server([&](Line& line) {
    line.send("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n12345");
    // The second half is held back until progress has been told, so the report of 5 out of 10
    // cannot come after the whole reply.
    goOn.wait(false);
    line.send("67890");
  });
  Http http;
  std::vector<std::pair<std::int64_t, std::int64_t>> seen;
  const auto reply = http.send({.address = server.address(), .progress = [&](HttpProgress p) {
                                  seen.emplace_back(p.received, p.length);
                                  tell(goOn);
                                }});
  EXPECT_EQ(outcome(http, reply), "200 1234567890");
  EXPECT_EQ(seen.front(), std::pair(std::int64_t{5}, std::int64_t{10}));
  EXPECT_EQ(seen.back(), std::pair(std::int64_t{10}, std::int64_t{10}));
}

TEST_F(HttpTest, ItsEndCancelsWhoeverWaits) {
  RawServer server([](Line& line) { line.waitForEnd(); });
  // Held by a pointer so that it can end before the tasks that wait for it.
  auto http = std::make_unique<Http>();
  // This request would outlast a cancel, but not the end of its Http.
  const auto reply = http->send({.address = server.address(), .completes = true});
  const auto events = http->listen({.address = server.address()});
  const auto event = events->take();
  http.reset();
  EXPECT_FALSE(reply.running());
  EXPECT_FALSE(event.running());
}

TEST_F(HttpTest, AnEventStreamOutlivesTheLimitOfAnExchange) {
  std::atomic<bool> goOn = false, closed = false;
  RawServer server([&](Line& line) {
    // The second event is split inside the word "data", and the rest comes only after the limit
    // has passed.
    line.send("HTTP/1.1 200 OK\r\n\r\nevent: a\ndata: 1\n\nda");
    goOn.wait(false);
    line.send("ta: 2\n\n");
    line.waitForEnd();
    tell(closed);
  });
  Http http({.exchange = 1});
  auto events = http.listen({.address = server.address()});
  EXPECT_EQ(result(http, events->take())->name, "a");
  auto second = events->take();
  // Waits longer than the limit of 1 second for an exchange. False means that nothing arrived, not
  // even an end of the stream.
  EXPECT_FALSE(http.wait(1.1)) << "the stream has ended with the limit";
  tell(goOn);
  EXPECT_EQ(result(http, std::move(second))->data, "2");
  // Giving up the stream is enough to close its connection, as the server's waitForEnd confirms.
  events.reset();
  http.update();
  closed.wait(false);
}

TEST_F(HttpTest, AnEventStreamTellsWhyItHasEnded) {
  // The expected text holds the data of each event, then "end" or the error's status. Events in
  // the body of a 401 are not delivered, a redirect is not followed, and a body shorter than its
  // promised length is an error rather than an end.
  const std::pair<RawServer::Answer, std::string> cases[] = {
      {[](Line& line) { line.send("HTTP/1.1 200 OK\r\n\r\ndata: 1\n\n"), line.close(); }, "1 end"},
      {[](Line& line) { line.send(httpAnswer(401, "data: 1\n\n")); }, "error 401"},
      {[](Line& line) { line.send(httpAnswer(302, "", "Location: /\r\n")); }, "error 302"},
      {[](Line& line) { line.send("HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\ndata: 1\n\n"), line.close(); },
       "1 error 0"},
      {[](Line& line) {
         // The first event is delivered before the second, still without a line end, exceeds the
         // limit of 50 bytes.
         line.send("HTTP/1.1 200 OK\r\n\r\ndata: 1\n\ndata: " + std::string(99, 'x')), line.waitForEnd();
       },
       "1 error 0"}};
  Http http({.largestEvent = 50}), hasty({.exchange = 0.2});
  const auto seen = [this](Http& http, RawServer::Answer answer) {
    RawServer server(std::move(answer));
    const auto events = http.listen({.address = server.address()});
    std::string seen;
    try {
      // An empty event marks the regular end of the stream; other ends are thrown.
      while (const auto event = result(http, events->take()))
        seen += event->data + " ";
      return seen + "end";
    } catch (const HttpError& e) {
      return seen + "error " + std::to_string(e.status);
    }
  };
  for (const auto& [answer, expected] : cases)
    EXPECT_EQ(seen(http, answer), expected);
  // The head never ends, so the time limit still applies, unlike for a stream that has begun.
  const auto begins = [](Line& line) { line.send("HTTP/1.1 200 OK\r\nA: b\r\n"), line.waitForEnd(); };
  EXPECT_EQ(seen(hasty, begins), "error 0");
}
}  // namespace
