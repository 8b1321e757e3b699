#include "ui/framework/view_flow_data.h"

#include <algorithm>

namespace PimLibs::UI::NodeData {

DESCRIBE(KeyValueData, Key, Value)
DESCRIBE(KeyListData, Key, Value)
DESCRIBE(ViewData, Name, Path, CanBack, KeyData, KeyList)
DESCRIBE(ViewFlowData, startView, startLayerType, views)

namespace {

template <class Entry>
const Entry* EntryUnder(const std::vector<Entry>& entries, std::string_view key) {
    const auto entry = std::ranges::find(entries, key, &Entry::Key);
    return entry == entries.end() ? nullptr : &*entry;
}

template <class Entry>
Entry& EntryFor(std::vector<Entry>& entries, const std::string& key) {
    const auto entry = std::ranges::find(entries, key, &Entry::Key);
    return entry == entries.end() ? entries.emplace_back(Entry{key, {}}) : *entry;
}

}  // namespace

const KeyValueData* KeyedData::GetData(std::string_view key) const { return EntryUnder(KeyData, key); }
const KeyListData* KeyedData::GetList(std::string_view key) const { return EntryUnder(KeyList, key); }

std::string KeyedData::GetValue(std::string_view key) const {
    const KeyValueData* entry = GetData(key);
    return entry ? entry->Value : "";
}

std::vector<std::string> KeyedData::GetListValue(std::string_view key) const {
    const KeyListData* entry = GetList(key);
    return entry ? entry->Value : std::vector<std::string>();
}

void KeyedData::SetData(const std::string& key, std::string value) {
    EntryFor(KeyData, key).Value = std::move(value);
}
void KeyedData::SetList(const std::string& key, std::vector<std::string> list) {
    EntryFor(KeyList, key).Value = std::move(list);
}

void KeyedData::ClearAllData() {
    KeyData.clear();
    KeyList.clear();
}

ViewData* ViewFlowData::GetView(std::string_view name) {
    const auto view = std::ranges::find(views, name, &ViewData::Name);
    return view == views.end() ? nullptr : &*view;
}

ViewData& ViewFlowData::CreateGetView(const std::string& name) {
    if (ViewData* view = GetView(name)) return *view;
    views.emplace_back().Name = name;
    return views.back();
}

void ViewFlowData::ClearAllData() {
    views.clear();
    startView.clear();
}

}  // namespace PimLibs::UI::NodeData
