/*
 * Keeps the items of a place in step with the settings store and tells whether one of them is
 * still unseen. Additions, updates and removals change both the list and the store. The IfShowNoti
 * family only reads, and shares one recursive search that differs by its test of the name.
 */
#include "unused/ui/notifier/notifier_place.h"

#include <algorithm>

#include "engine/data/settings_store.h"
#include "game/save/stored_value.h"
#include "unused/ui/notifier/notifier_manager.h"

namespace Orvale {

namespace {

StoredText NotifierEntry(const std::string& key) { return {{key.c_str(), Space::Normal}}; }

// Searches the child places to any depth before the place's own items and stops at the first hit.
// An item counts only when its value is empty and its name passes `isMeant`.
template <class Test>
bool HasUnseenNotifierItem(const NotifierPlace& place, const Test& isMeant) {
    return std::ranges::any_of(place._childPlace,
                               [&](const auto& child) { return HasUnseenNotifierItem(child, isMeant); }) ||
           std::ranges::any_of(place._itemsData,
                               [&](const auto& item) { return item.value.empty() && isMeant(item.name); });
}

}  // namespace

bool NotifierPlace::IfShowNoti() const {
    return HasUnseenNotifierItem(*this, [](std::string_view) { return true; });
}

bool NotifierPlace::IfShowNoti(std::string_view name) const {
    return !name.empty() && HasUnseenNotifierItem(*this, [&](std::string_view item) { return item == name; });
}

bool NotifierPlace::IfShowNotiContain(std::string_view name) const {
    // An empty text is found in every name, so without this check it would match each unseen item.
    return !name.empty() &&
           HasUnseenNotifierItem(*this, [&](std::string_view item) { return item.find(name) != item.npos; });
}

bool NotifierPlace::InitDataIfNotExist(const std::string& name, const std::string& value) {
    // Keeps names unique within the place, which the lookups by name rely on.
    if (std::ranges::find(_itemsData, name, &NotifierItemData::name) != _itemsData.end()) return false;
    const std::string key = NotifierManager::GetKeyNotifierPlace(_notifierPlace, name);
    const std::string stored = NotifierEntry(key).Get();
    // With "5" stored and "3" passed in, the item gets "5"; with nothing stored it gets "3".
    _itemsData.push_back({name, stored.empty() ? value : stored, key});
    NotifierEntry(key).Set(_itemsData.back().value);
    return true;
}

void NotifierPlace::UpdateData(const std::string& name, const std::string& value) {
    if (name.empty()) return;
    InitDataIfNotExist(name, value);
    // The call above has made sure that the item exists, so the search result can be dereferenced.
    NotifierItemData& item = *std::ranges::find(_itemsData, name, &NotifierItemData::name);
    // InitDataIfNotExist prefers the stored value, so the new one must be set here and saved
    // again.
    item.value = value;
    NotifierEntry(item.pref).Set(value);
}

bool NotifierPlace::RemoveExistData(const std::string& name) {
    const auto item = std::ranges::find(_itemsData, name, &NotifierItemData::name);
    if (item == _itemsData.end()) return false;
    // The key lives in the item, so the stored value goes before the item is erased.
    engine::SettingsStore::Delete(item->pref);
    _itemsData.erase(item);
    return true;
}

}  // namespace Orvale
