#include "engine/host/profile.h"

#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/value.h"

namespace engine {

void ApplyProfile(const std::string& name) {
    if (name.empty()) return;
    const std::string file = "tours/profiles/" + name + ".json";
    // The folder `tours` lies beside that of the assets. IsInnerPath refuses names such as "../other", which
    // lead out of the folder.
    const auto text = IsInnerPath(name) ? ReadFile(Resources::Folder() + "/../" + file) : std::nullopt;
    if (!text) throw Error("there is no profile " + file);
    Value profile = Value::ParseJson(*text);
    const Value* const base = profile.Find("like");
    if (base) ApplyProfile(base->AsText());
    std::erase_if(profile.AsObject(), [](const auto& entry) { return entry.first == "like"; });
    SettingsStore::SetEntries(profile);
    SettingsStore::Flush();
}

}  // namespace engine
