// The replicated side of a class description: which fields travel, in which order, and which calls there are. Filled by
// the lines of Engine/Net/Describe.h.
#pragma once
#include <bit>
#include <string>
#include <vector>
#include "Engine/Net/Wire.h"
#include "Engine/Scene/ClassInfo.h"

namespace eng {
class NetComponent;

struct NetField {
  std::uint32_t offset;
  void (*write)(Writer&, const void* field);
  void (*read)(Reader&, void* field, const NetField&, NetComponent* forHook);  // without one no hook is called
  void (*hook)(NetComponent&, const void* before, const void* now) = nullptr;
  bool lazy = false;  // its change alone sends nothing: it travels with the next other one, and once a second
};
struct NetCollection {
  std::uint32_t offset;
};
struct NetCall {
  const char* name;
  std::uint32_t offset;
  std::string signature;
  std::uint16_t id;  // from the signature; known once all classes are complete
  int channel;
  bool command;  // from the owner to the server; else from the server to all who see the object
  void (*run)(NetComponent&, Reader& arguments);
  std::string (*argumentNames)();
};

struct NetClass {
  std::vector<NetField> fields;       // of the base class first: the index is the bit in masks of changes
  std::vector<std::uint64_t> levels;  // the bits of each class of the chain that declares fields
  std::vector<NetCollection> collections;
  std::vector<NetCall> calls;
  std::uint64_t lazy = 0;
  const ClassInfo* lastLevel = nullptr;  // whose fields are being added

  const NetCall* call(std::uint16_t id) const;
};

template <class F>
void eachBit(std::uint64_t mask, F run) {
  for (; mask; mask &= mask - 1)
    run(static_cast<std::size_t>(std::countr_zero(mask)));
}

// Computes the ids of all calls. Throws when two have the same, or when a class has replicated members that its
// description does not mention. Runs once.
void completeNetClasses();
}  // namespace eng
