#include "engine/host/profile.h"

#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/value.h"

namespace engine {

void ApplyProfile(const std::string& name) {
    if (name.empty()) return;
    const std::string file = "tours/profiles/" + name + ".json";
    const auto text = IsInnerPath(name) ? ReadFile(Resources::Folder() + "/../" + file) : std::nullopt;
    if (!text) throw Error("there is no profile " + file);
    const Value profile = Value::ParseJson(*text);
    if (const Value* base = profile.Find("like")) ApplyProfile(base->AsText());
    for (const auto& [key, value] : profile.AsObject()) {
        if (key == "like") continue;
        if (value.IsInteger())
            SettingsStore::SetInt(key, static_cast<int>(value.AsInteger()));
        else if (value.IsNumber())
            SettingsStore::SetFloat(key, static_cast<float>(value.AsNumber()));
        else
            SettingsStore::SetText(key, value.AsText());
    }
    SettingsStore::Flush();
}

}  // namespace engine
