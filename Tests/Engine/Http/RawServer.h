// A server that answers with bytes as a test gives them, also with wrong ones, on a free port of this machine.
//
//   RawServer server([](RawServer::Line& line) { line.send("HTTP/1.1 200 OK\r\n\r\nhel"), line.close(); });
#pragma once
#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <csignal>
#include <functional>
#include <list>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>
#include "Tests/Engine/Base/TestCertificate.h"

namespace eng {
// One thread accepts connections and each connection is served by a thread of its own. The answer
// can therefore run several times at once, and what it shares with the test must be atomic or
// otherwise guarded.
class RawServer {
 public:
  class Line {  // one connection
   public:
    std::string request;  // the latest one, head and body
    // A call may take only a part of the bytes, so the rest is sent again. A failure marks the
    // line as closed, which ends the loop.
    void send(std::string_view bytes) {
      while (!bytes.empty() && !closed_) {
        const auto sent = tls_ ? SSL_write(tls_, bytes.data(), static_cast<int>(bytes.size()))
                               : ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        sent > 0 ? bytes.remove_prefix(static_cast<std::size_t>(sent)) : close();
      }
    }
    // Only a mark: the socket is shut down in serve once the answer has returned. Bytes sent
    // before still go out, but later calls to send do nothing.
    void close() { closed_ = true; }
    void waitForEnd() {  // until the client or the test is done
      while (read() > 0) {
      }
      close();
    }

   private:
    friend RawServer;
    long read() {
      char bytes[4096];
      const long got = tls_ ? SSL_read(tls_, bytes, sizeof bytes) : ::recv(socket_, bytes, sizeof bytes, 0);
      if (got > 0)
        unread_.append(bytes, static_cast<std::size_t>(got));
      return got;
    }
    // Reads until a whole request is there; false means that the connection ended first.
    bool readRequest() {
      std::size_t head;
      while ((head = unread_.find("\r\n\r\n")) == unread_.npos)
        if (read() <= 0)
          return false;
      std::size_t end = head + 4;
      // Comparing with head rules out both a missing header, since npos is larger, and a match
      // inside the body. With the blank line at 60 and a length of 3, the request ends at 60 + 4 +
      // 3 = 67.
      if (const std::size_t at = unread_.find("Content-Length: "); at < head)
        end += std::stoul(unread_.substr(at + 16));
      while (unread_.size() < end)
        if (read() <= 0)
          return false;
      request = unread_.substr(0, end);
      // What was read beyond this request stays for the next one on the connection.
      unread_.erase(0, end);
      return true;
    }
    int socket_ = -1;
    SSL* tls_ = nullptr;
    bool closed_ = false;
    std::string unread_;
    std::thread thread_;
  };
  using Answer = std::function<void(Line&)>;

  explicit RawServer(Answer answer, const TestCertificate* certificate = nullptr)
      : answer_(std::move(answer)), context_(certificate ? contextWith(*certificate) : nullptr) {
    // Port 0 lets the system choose a free one, which getsockname then tells.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    if (::bind(socket_, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(socket_, 512) != 0)
      throw std::runtime_error("the test server does not start");
    ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    // Started last, when the socket listens and the port is known.
    thread_ = std::thread([this] { accept(); });
  }
  ~RawServer() {
    ::shutdown(socket_, SHUT_RDWR);
    // After this join no line can be added, so the list can be walked without a lock. Shutting the
    // socket down first is what wakes the thread from accept.
    thread_.join();
    ::close(socket_);
    for (Line& line : lines_)
      ::shutdown(line.socket_, SHUT_RDWR);
    // All lines are shut down before the first join, which wakes threads that still read. The TLS
    // state and the socket are released only when their thread is done with them.
    for (Line& line : lines_) {
      line.thread_.join();
      SSL_free(line.tls_);
      ::close(line.socket_);
    }
    SSL_CTX_free(context_);
  }
  std::string address() const {
    return (context_ ? "https://localhost:" : "http://127.0.0.1:") + std::to_string(port_);
  }

 private:
  static SSL_CTX* contextWith(const TestCertificate& certificate) {
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate_file(context, certificate.file().c_str(), SSL_FILETYPE_PEM);
    SSL_CTX_use_PrivateKey_file(context, certificate.keyFile().c_str(), SSL_FILETYPE_PEM);
    return context;
  }
  void accept() {
    for (int socket; (socket = ::accept(socket_, nullptr, nullptr)) >= 0;) {
      const int yes = 1;
      ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
      // A list leaves its elements in place when it grows, so the reference held by each thread
      // stays valid.
      Line& line = lines_.emplace_back();
      line.socket_ = socket;
      line.thread_ = std::thread([this, &line] { serve(line); });
    }
  }
  void serve(Line& line) {
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    // SSL_write cannot be given MSG_NOSIGNAL, so writing to a closed connection would otherwise
    // end the whole test program.
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    if (context_) {
      line.tls_ = SSL_new(context_);
      SSL_set_fd(line.tls_, line.socket_);
      // After a failed handshake the line counts as closed and the answer is never called.
      line.closed_ = SSL_accept(line.tls_) != 1;
    }
    // Several requests can follow each other on one connection, until the answer closes it or the
    // client leaves.
    while (!line.closed_ && line.readRequest())
      answer_(line);
    ::shutdown(line.socket_, SHUT_RDWR);
  }
  const Answer answer_;
  SSL_CTX* const context_;
  const int socket_ = ::socket(AF_INET, SOCK_STREAM, 0);
  int port_ = 0;
  std::list<Line> lines_;  // only `accept` adds
  std::thread thread_;
};

// A whole answer.
inline std::string httpAnswer(int status, std::string_view body, std::string_view headers = "") {
  // Each line in headers must bring its own \r\n, because the blank line follows directly.
  return "HTTP/1.1 " + std::to_string(status) + " Some\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
         std::string(headers) + "\r\n" + std::string(body);
}
}  // namespace eng
