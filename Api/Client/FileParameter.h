#pragma once
#include <string>

namespace Quarnel::Api {
struct FileParameter {  // one file of an upload
  std::string Name = "no_name_provided";
  std::string ContentType = "application/octet-stream";
  std::string Content;
};
}  // namespace Quarnel::Api
