#include "Engine/Net/NetClass.h"
#include <map>
#include <mutex>
#include "Engine/Base/Log.h"
#include "Engine/Net/Describe.h"

namespace eng {
constinit thread_local std::uint32_t NetMember::made_ = 0;

const std::string& wireNameOf(const ClassInfo& type) {
  if (type.wireName.empty())
    throw std::logic_error("calls name " + type.name + ", whose description lacks c.wireName(...)");
  return type.wireName;
}
NetClass& netClassOf(ClassInfo& type) {
  if (!type.net)
    type.net = std::make_shared<NetClass>();
  else if (type.base && type.base->net == type.net)
    type.net = std::make_shared<NetClass>(*type.net);
  return *type.net;
}
void addNetField(ClassInfo& type, NetField field) {
  NetClass& net = netClassOf(type);
  if (net.fields.size() == 64)
    throw std::logic_error(type.name + " has more than 64 replicated fields");
  if (std::exchange(net.lastLevel, &type) != &type)
    net.levels.push_back(0);
  net.levels.back() |= std::uint64_t(1) << net.fields.size();
  net.fields.push_back(field);
}
const NetCall* NetClass::call(std::uint16_t id) const {
  for (auto& c : calls)
    if (c.id == id)
      return &c;
  return nullptr;
}

void completeNetClasses() {
  static std::once_flag once;
  std::call_once(once, [] {
    std::map<std::uint16_t, std::string> signatures;
    for (ClassInfo* type : classes()) {
      if (!type->replicated || !type->net)
        continue;
      for (NetCall& call : type->net->calls) {
        const std::string signature = call.signature + "(" + call.argumentNames() + ")";
        call.id = wireId(signature);
        const auto& known = signatures.emplace(call.id, signature).first->second;
        if (known != signature)
          throw std::logic_error("two calls have the same id on the wire: " + known + " and " + signature);
      }
      if (!type->make)
        continue;
      const std::unique_ptr<char[]> memory(new char[type->size]);
      const std::uint32_t before = NetMember::made_;
      type->make(memory.get())->~Component();
      const auto made = NetMember::made_ - before;
      const auto described = type->net->fields.size() + type->net->collections.size() + type->net->calls.size();
      if (made != described)
        throw std::logic_error(
            fmt::format("{} has {} replicated members, but its description has {}", type->name, made, described));
    }
  });
}
}  // namespace eng
