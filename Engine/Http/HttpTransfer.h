// One exchange on its way through libcurl. It lives on the network's thread.
#pragma once
#include <curl/curl.h>
#include <chrono>
#include <memory>
#include "Engine/Http/EventParser.h"
#include "Engine/Http/HttpInbox.h"

namespace eng {
enum class HttpWish { Reply, ReplyAndProgress, Events };

class HttpTransfer {
 public:
  HttpTransfer(std::uint64_t exchange, HttpRequest request, HttpWish wish, const HttpSettings& settings,
               HttpInbox& inbox);
  HttpTransfer(const HttpTransfer&) = delete;

  // Throws std::invalid_argument for what can't be sent as it stands. For any thread.
  static void check(const HttpRequest& request);

  static HttpTransfer& of(CURL* handle);
  CURL* handle() const { return easy_.get(); }
  std::uint64_t exchange() const { return exchange_; }

  // A stream has no limit as a whole, but libcurl knows none for its beginning either.
  std::chrono::steady_clock::time_point mustBeginBy() const;
  void finish(CURLcode result);
  void fail(const std::string& why, int status = 0);

 private:
  bool listens() const { return wish_ == HttpWish::Events; }
  template <auto free>
  struct Free {
    void operator()(auto* p) const { free(p); }
  };
  template <class T>
  void set(CURLoption option, T value) {
    curl_easy_setopt(easy_.get(), option, value);
  }
  void setAddress();
  void setBody();
  void setHeaders();
  void addHeader(const std::string& line);
  int status() const;
  bool takeBody(std::string_view bytes);
  static std::size_t headArrived(char* bytes, std::size_t, std::size_t size, void* transfer);
  static std::size_t bodyArrived(char* bytes, std::size_t, std::size_t size, void* transfer);

  const std::uint64_t exchange_;
  const HttpRequest request_;  // libcurl reads the body from here
  const HttpWish wish_;
  const HttpSettings& settings_;
  HttpInbox& inbox_;
  const std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
  HttpReply reply_;
  EventParser parser_;
  bool begun_ = false;   // the answer's head is complete
  std::string refusal_;  // why this side has ended it
  char fault_[CURL_ERROR_SIZE] = "";
  std::unique_ptr<curl_slist, Free<curl_slist_free_all>> headers_;
  std::unique_ptr<curl_mime, Free<curl_mime_free>> form_;
  std::unique_ptr<CURL, Free<curl_easy_cleanup>> easy_;  // ends first, since it uses the others
};
}  // namespace eng
