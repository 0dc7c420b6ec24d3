/*
 * Passes each call on to the engine's Preferences and adds no cache, conversion or check of its
 * own.
 */
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
// Looked up at each call and not kept, so no object of this class holds a reference that could
// outlive the preferences.
static eng::Preferences& stored() { return eng::the<eng::Preferences>(); }

bool PlayerPrefsStorageImpl::HasKey(std::string_view key) const { return stored().has(key); }
std::optional<std::string> PlayerPrefsStorageImpl::GetString(std::string_view key) const {
  return stored().find<std::string>(key);
}
// The interface wants nothing for a value of another type; this relies on find to tell the types
// apart.
std::optional<std::int32_t> PlayerPrefsStorageImpl::GetInt(std::string_view key) const {
  return stored().find<std::int32_t>(key);
}
std::optional<float> PlayerPrefsStorageImpl::GetFloat(std::string_view key) const { return stored().find<float>(key); }
void PlayerPrefsStorageImpl::SetString(std::string_view key, std::string value) {
  stored().setString(key, std::move(value));
}
void PlayerPrefsStorageImpl::SetInt(std::string_view key, std::int32_t value) { stored().setInt(key, value); }
void PlayerPrefsStorageImpl::SetFloat(std::string_view key, float value) { stored().setFloat(key, value); }
void PlayerPrefsStorageImpl::DeleteKey(std::string_view key) { stored().remove(key); }
// Empties the shared store, so it also takes what was set through other objects of this class.
void PlayerPrefsStorageImpl::DeleteAll() { stored().removeAll(); }
void PlayerPrefsStorageImpl::Save() { stored().save(); }
}  // namespace Quarnel::Common
