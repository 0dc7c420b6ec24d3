#pragma once
#include "Api/Client/FileParameter.h"
#include "Api/Client/Multimap.h"

namespace Quarnel::Api {
// The parts of a request besides its method and path.
struct RequestOptions {
  std::vector<std::pair<std::string, std::string>> PathParameters;  // for the places in braces
  TextMultimap QueryParameters;
  TextMultimap HeaderParameters;
  Multimap<std::string, FileParameter> FileParameters;  // sent as a form
  Text Data;                                            // the body, as JSON
  TextMultimap FormParameters, Cookies;                 // no operation has any, and nothing sends them
};
}  // namespace Quarnel::Api
