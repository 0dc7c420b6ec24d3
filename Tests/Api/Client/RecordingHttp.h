// An Http that writes requests down and answers them all with `reply`.
#pragma once
#include "Engine/Http/Http.h"

namespace Quarnel::Api {
class RecordingHttp final : public eng::Http {
 public:
  eng::Task<eng::HttpReply> send(eng::HttpRequest request) override {
    requests.push_back(std::move(request));
    co_return reply;
  }
  std::shared_ptr<eng::Queue<eng::HttpEvent>> listen(eng::HttpRequest request) override {
    requests.push_back(std::move(request));
    return events;
  }
  std::vector<eng::HttpRequest> requests;
  eng::HttpReply reply{200, ""};
  std::shared_ptr<eng::Queue<eng::HttpEvent>> events = std::make_shared<eng::Queue<eng::HttpEvent>>();
};
}  // namespace Quarnel::Api
