/*
 * Turns one request into a libcurl easy handle and what comes back into arrivals for the inbox.
 * `check` refuses what can't be sent; the constructor then sets all options, and libcurl calls
 * `headArrived` and `bodyArrived` while the transfer runs. A plain body is gathered in `reply_`,
 * while that of a stream goes through the parser and leaves event by event. `finish` or `fail`
 * puts the arrival that ends the exchange. `begun_` tells whether the head of the final answer is
 * complete, and `refusal_` why this side has broken off.
 */
#include "Engine/Http/HttpTransfer.h"
#include <algorithm>
#include <cmath>
#include <filesystem>
#include "Engine/Base/Text.h"

namespace eng {
namespace {
using Address = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;
std::string partOf(const Address& address, CURLUPart part, unsigned flags = 0) {
  char* text = nullptr;
  // On failure `text` stays null and the part reads as empty, just like one that is missing.
  curl_url_get(address.get(), part, &text, flags);
  const std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
  return text ? text : "";
}
Address parsed(const std::string& text, CURLUcode* result = nullptr) {
  Address address(curl_url(), curl_url_cleanup);
  const CURLUcode code = curl_url_set(address.get(), CURLUPART_URL, text.c_str(), CURLU_PATH_AS_IS);
  // `c_str` ends at the first zero byte, so libcurl would accept the part before it and never see
  // the rest.
  if (result)
    *result = text.find('\0') == text.npos ? code : CURLUE_MALFORMED_INPUT;
  return address;
}
std::string withoutSecrets(const std::string& text) {  // a query may hold a sign-in code
  const Address address = parsed(text);
  // Setting a part to null removes it. Host and path remain, for the text of an error.
  for (const CURLUPart part : {CURLUPART_USER, CURLUPART_PASSWORD, CURLUPART_QUERY, CURLUPART_FRAGMENT})
    curl_url_set(address.get(), part, nullptr, 0);
  return partOf(address, CURLUPART_URL);
}
bool hasControlCharacter(const std::string& text) {
  // The character must be unsigned: where char is signed, the bytes of UTF-8 from 0x80 on would be
  // negative and count as control characters.
  return std::ranges::any_of(text, [](unsigned char c) { return c < 0x20 || c == 0x7f; });
}
}  // namespace

void HttpTransfer::check(const HttpRequest& request) {
  CURLUcode code = CURLUE_OK;
  const Address address = parsed(request.address, &code);
  if (code != CURLUE_OK)
    throw std::invalid_argument(std::string("malformed address: ") + curl_url_strerror(code));
  const std::string scheme = partOf(address, CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https" && !(request.files && scheme == "file"))
    throw std::invalid_argument("malformed address: the scheme " + scheme + " is not allowed here");
  if (scheme == "file") {  // reading a device or a pipe may never end
    const std::string path = partOf(address, CURLUPART_PATH, CURLU_URLDECODE);
    std::error_code unknown;
    const auto kind = std::filesystem::status(path, unknown).type();
    // A missing file passes, so that it fails later as an HttpError like any other transfer. What
    // can't be examined is neither kind and is refused here.
    if (kind != std::filesystem::file_type::regular && kind != std::filesystem::file_type::not_found)
      throw std::invalid_argument(path + " is no file that can be read");
  }
  // A line break in a value would begin another header. The message names the header up to its
  // first line break and leaves its value out.
  for (const HttpHeader& header : request.headers)  // libcurl sends them as they are
    if (hasControlCharacter(header.name) || hasControlCharacter(header.value))
      throw std::invalid_argument("a header holds a control character: " +
                                  header.name.substr(0, header.name.find_first_of("\r\n")));
}

HttpTransfer::HttpTransfer(std::uint64_t exchange, HttpRequest request, HttpWish wish, const HttpSettings& settings,
                           HttpInbox& inbox)
    : exchange_(exchange),
      request_(std::move(request)),
      wish_(wish),
      settings_(settings),
      inbox_(inbox),
      parser_(settings.largestEvent),
      easy_(curl_easy_init()) {
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_ERRORBUFFER, fault_);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // else the end of one exchange may hold up all others until its host's name is found
  set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
  set(CURLOPT_CONNECTTIMEOUT_MS, std::lround(settings.connecting * 1000));
  set(CURLOPT_HEADERFUNCTION, &headArrived);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, &bodyArrived);
  set(CURLOPT_WRITEDATA, this);
  // The settings go before the environment; with neither, libcurl keeps its own default.
  if (!settings.certificates.empty())
    set(CURLOPT_CAINFO, settings.certificates.c_str());
  else if (const char* file = std::getenv("SSL_CERT_FILE"))  // only curl's own program asks for it
    set(CURLOPT_CAINFO, file);
  // A stream gets no limit for the whole transfer, as that would cut it off while it works;
  // `mustBeginBy` limits its beginning instead. For other exchanges the limit includes connecting.
  if (listens()) {  // nothing else notices that the other side has gone silently
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_TCP_KEEPIDLE, 30L);
    set(CURLOPT_TCP_KEEPINTVL, 10L);
  } else {
    set(CURLOPT_TIMEOUT_MS, std::lround(settings.exchange * 1000));
  }
  setAddress();
  // Must come before `setHeaders`, which asks whether there is a form.
  setBody();
  setHeaders();
}
void HttpTransfer::setAddress() {
  set(CURLOPT_URL, request_.address.c_str());
  set(CURLOPT_PATH_AS_IS, 1L);
  set(CURLOPT_PROTOCOLS_STR, request_.files ? "http,https,file" : "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, request_.redirects > 0 ? 1L : 0L);
  set(CURLOPT_MAXREDIRS, long{request_.redirects});
  set(CURLOPT_PROXY, "");  // else http_proxy in the environment decides, for this machine's own addresses too
}
void HttpTransfer::setBody() {
  const std::string& method = request_.method;
  if (method != "GET" && method != "HEAD") {  // libcurl repeats what is lost with a kept connection: a payment too
    set(CURLOPT_FRESH_CONNECT, 1L);
    set(CURLOPT_FORBID_REUSE, 1L);
  }
  // Parts win over a body. POST, PUT and PATCH without a body send an empty one, and a GET without
  // a body needs nothing further.
  if (!request_.parts.empty()) {
    form_.reset(curl_mime_init(easy_.get()));
    for (const HttpPart& part : request_.parts) {
      curl_mimepart* p = curl_mime_addpart(form_.get());
      curl_mime_name(p, part.field.c_str());
      curl_mime_filename(p, part.fileName.c_str());
      curl_mime_type(p, part.contentType.c_str());
      // Given with its size, so the content may hold zero bytes. Libcurl makes its own copy here,
      // whereas the plain body stays in `request_` and must live as long as the transfer.
      curl_mime_data(p, part.content.data(), part.content.size());
    }
    set(CURLOPT_MIMEPOST, form_.get());
  } else if (request_.body || method == "POST" || method == "PUT" || method == "PATCH") {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body ? request_.body->size() : 0));
    set(CURLOPT_POSTFIELDS, request_.body ? request_.body->data() : "");  // without any it would read standard input
  } else if (method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (method == "GET") {
    return;
  }
  // A body makes libcurl say POST, so PUT, PATCH or a GET with a body need their name set here. A
  // DELETE without a body comes here with nothing but its name.
  if (method != "POST" && method != "HEAD")
    set(CURLOPT_CUSTOMREQUEST, method.c_str());
}
void HttpTransfer::setHeaders() {
  addHeader("Accept:");  // a name alone keeps libcurl from adding a header of its own
  addHeader("Expect:");
  if (!form_)
    addHeader("Content-Type:");
  // Libcurl takes "X-Mark:" as a wish to leave that header out; only "X-Mark;" sends it with an
  // empty value.
  for (const auto& [name, value] : request_.headers)
    if (!form_ || lowered(name) != "content-type")  // a form brings its own, with the mark between the parts
      addHeader(value.empty() ? name + ";" : name + ": " + value);
  set(CURLOPT_HTTPHEADER, headers_.get());
}
void HttpTransfer::addHeader(const std::string& line) {
  curl_slist* longer = curl_slist_append(headers_.get(), line.c_str());
  // The longer list usually begins with the same node, so `reset` alone would free the list that
  // it is about to hold.
  headers_.release();
  headers_.reset(longer);
}

HttpTransfer& HttpTransfer::of(CURL* handle) {
  HttpTransfer* transfer = nullptr;
  // The pointer is the one that the constructor stored, so a transfer must not move in memory
  // while its handle is in use.
  curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
  return *transfer;
}
int HttpTransfer::status() const {
  long status = 0;
  curl_easy_getinfo(easy_.get(), CURLINFO_RESPONSE_CODE, &status);
  return static_cast<int>(status);
}
std::chrono::steady_clock::time_point HttpTransfer::mustBeginBy() const {
  using Time = std::chrono::steady_clock::time_point;
  // The latest possible time stands for no limit; `HttpThread::patience` leaves it out of its
  // reckoning. With 60 seconds a stream has 60000 milliseconds from `start_` on.
  return begun_ || !listens() ? Time::max()
                              : start_ + std::chrono::milliseconds(std::lround(settings_.exchange * 1000));
}
std::size_t HttpTransfer::headArrived(char* bytes, std::size_t, std::size_t size, void* transfer) {
  HttpTransfer& self = *static_cast<HttpTransfer*>(transfer);
  // Libcurl hands over one header line at a time, and the empty line ends the head. An interim
  // answer such as 100 ends with one too, but does not count as the beginning.
  const std::string_view line = trimmed({bytes, size});
  if (line.starts_with("HTTP/"))  // the first line, again after each redirect
    self.begun_ = false;
  else if (line.empty())
    self.begun_ = self.status() >= 200;
  return size;
}
std::size_t HttpTransfer::bodyArrived(char* bytes, std::size_t, std::size_t size, void* transfer) {
  // Any result but `size` makes libcurl break off, and `finish` is then called with a write error.
  return static_cast<HttpTransfer*>(transfer)->takeBody({bytes, size}) ? size : CURL_WRITEFUNC_ERROR;
}
bool HttpTransfer::takeBody(std::string_view bytes) {
  if (!listens()) {
    // Tested before the bytes are added, so the body in memory never exceeds the limit.
    if (reply_.body.size() + bytes.size() > settings_.largestReply) {
      refusal_ = "the reply is too large";
      return false;
    }
    reply_.body += bytes;
    if (wish_ == HttpWish::ReplyAndProgress) {
      // Libcurl leaves -1 here while the length is unknown, which is also what HttpProgress uses
      // for that.
      curl_off_t length = -1;
      curl_easy_getinfo(easy_.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
      inbox_.put(exchange_, HttpProgress{static_cast<std::int64_t>(reply_.body.size()), length});
    }
    return true;
  }
  // The body of an error page must not reach the parser. No refusal is noted, because `finish`
  // reports the status itself.
  if (status() < 200 || status() > 299)
    return false;
  std::vector<HttpEvent> events;
  // Events that were complete before the one that is too large are still handed over.
  const bool goesOn = parser_.read(bytes, events);
  for (HttpEvent& event : events)
    inbox_.put({exchange_, std::move(event)});
  if (!goesOn)
    refusal_ = "an event is too large";
  return goesOn;
}
void HttpTransfer::finish(CURLcode result) {
  const int status = this->status();
  // The order matters: after a refusal or an unwanted status, libcurl reports only a write error,
  // which would hide the real reason. A file has no status and becomes 200. For a stream the reply
  // at the end means that the server has closed it, and `Http::deliver` ends the queue without an
  // error.
  if (!refusal_.empty())
    fail(refusal_);
  else if (listens() && status != 0 && (status < 200 || status > 299))
    fail("the answer is " + std::to_string(status), status);
  else if (result != CURLE_OK)
    fail(*fault_ ? fault_ : curl_easy_strerror(result));
  else if (status != 0 && !begun_)  // libcurl takes an answer without the end of its head for a whole one
    fail("the answer is cut off");
  else
    inbox_.put({exchange_, HttpReply{status == 0 ? 200 : status, std::move(reply_.body)}});
}
void HttpTransfer::fail(const std::string& why, int status) {
  // Libcurl counts the bytes of the requests it has issued. At 0, as when no connection came
  // about, the error is marked as unsent and the caller may try again without doing something
  // twice.
  long sent = 0;
  curl_easy_getinfo(easy_.get(), CURLINFO_REQUEST_SIZE, &sent);
  inbox_.put({exchange_, HttpError(withoutSecrets(request_.address) + ": " + why, status, sent == 0)});
}
}  // namespace eng
