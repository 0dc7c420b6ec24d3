/*
 * Takes the client from hello to acceptance: take() records the server's answers, and flush()
 * repeats the step that the state calls for, a hello without a cookie and a connect with one.
 */
#include "Engine/Transport/Kcp/KcpClientHandshake.h"

namespace eng {
namespace {
constexpr std::uint32_t kAgain = 100;           // ms until a step is repeated
constexpr std::int32_t kCookieIsFresh = 3'000;  // ms after which a new one is asked for
}  // namespace

void KcpClientHandshake::restart(std::uint32_t now) {
  cookie_.reset();
  next_ = now;
}
std::optional<std::uint32_t> KcpClientHandshake::take(const KcpControl& answer, const Endpoint& from,
                                                      std::uint32_t now) {
  // Ignores answers to any other attempt.
  if (answer.nonce != nonce_)
    return {};
  if (answer.step == KcpStep::Cookie && !cookie_) {
    cookie_ = answer;
    // Number and proof go back just as they came; only the step differs.
    cookie_->step = KcpStep::Connect;
    server_ = from;
    // Makes the connect due at the next flush instead of up to 100 ms later.
    cookieAt_ = next_ = now;
  } else if (answer.step == KcpStep::Accept && cookie_ && from == server_)
    return answer.number;
  return {};
}
void KcpClientHandshake::flush(std::uint32_t now, std::span<const Endpoint> addresses, DatagramBatch& out) {
  // Without its cookie the handshake falls back to the hello, and any address may answer again.
  if (cookie_ && kcpAfter(now, cookieAt_) > kCookieIsFresh)
    cookie_.reset();
  if (kcpAfter(now, next_) < 0)
    return;
  next_ = now + kAgain;
  if (cookie_)
    out.add(server_, cookie_->bytes());
  else
    for (const Endpoint& address : addresses)
      out.add(address, KcpControl{.step = KcpStep::Hello, .nonce = nonce_}.bytes());
}
}  // namespace eng
