/*
 * Carries marked properties between the UserContext and the settings store as texts. Each new
 * table runs Load, which first reads the stored texts into the properties and then subscribes to
 * their changes. From then on a change to a kept property is saved at once and sets isDirty, which
 * SaveAll needs before it writes everything again and flushes. ReadSave and LoadBinary pass the
 * same set of properties as a single value.
 */
#include "unused/ui/framework/local_save_system.h"

#include "engine/data/settings_store.h"
#include "unused/ui/framework/compression_helper.h"

namespace PimLibs {

using engine::SettingsStore;

// Does nothing as long as there is no table. Rows whose Device is 0 or less are not kept.
template <class Action>
void LocalSaveSystem::EachKept(const Action& action) const {
    if (const auto& table = configProperty.Value())
        for (const ConfigPropertyData& row : table->rows)
            if (row.Device > 0) action(row.Key);
}

namespace {

// A text that the property refuses is logged and dropped, so that one bad entry does not stop the
// others from loading.
void ReadKept(Property& property, const std::string& text) {
    try {
        property.SetText(text);
    } catch (const std::exception& error) {
        engine::log::Warning(std::string("Invalide data: ") + error.what());
    }
}

}  // namespace

void LocalSaveSystem::Setup() {
    configProperty.Subscribe([this](const engine::Ref<ConfigProperty>&) { Load(); });
}

void LocalSaveSystem::Load() {
    if (!configProperty.Value()) return;
    // The old handler goes before any value is read, and the new one comes after the last, so
    // neither takes the loading for a change.
    changes.Dispose();
    known.clear();
    EachKept([this](const std::string& key) {
        Property* property = UserContext::Instance().Get(key);
        if (!property) return;
        known.insert(key);
        if (SettingsStore::Has(key)) ReadKept(*property, SettingsStore::GetText(key));
    });
    // A key is new to `known` only once. If reading its stored text raises another change, that
    // one goes on to Save.
    changes = UserContext::Instance().Subscribe([this](Property& changed) {
        const auto& table = configProperty.Value();
        const auto row = table->Index_Key.find(changed.Key);
        if (row == table->Index_Key.end() || row->second.Device <= 0) return;
        // One that was made just now must not overwrite what an earlier run has stored.
        if (known.insert(changed.Key).second && SettingsStore::Has(changed.Key))
            ReadKept(changed, SettingsStore::GetText(changed.Key));
        else
            Save(changed.Key);
    });
}

void LocalSaveSystem::Save(const std::string& key) {
    const auto text = UserContext::Instance().Text(key);
    if (!text) return;  // what an earlier run has stored stays
    SettingsStore::SetText(key, *text);
    isDirty = true;
}

bool LocalSaveSystem::SaveAll() {
    if (!isDirty) return false;
    EachKept([this](const std::string& key) { Save(key); });
    SettingsStore::Flush();
    // Comes last, because each Save above may set it again.
    isDirty = false;
    return true;
}

// Only the stored text goes; the property keeps its value, and a later Save of it stores it again.
void LocalSaveSystem::Clear(const std::string& key) { SettingsStore::Delete(key); }
void LocalSaveSystem::ClearAll() {
    for (const auto& [key, property] : UserContext::Instance().GetAll()) Clear(key);
}

engine::Value LocalSaveSystem::ReadSave() const {
    engine::Value save = engine::Value::Members();
    EachKept([&](const std::string& key) {
        const auto text = UserContext::Instance().Text(key);
        save[key] = text ? engine::Value(*text) : engine::Value();
    });
    return save;
}

std::string LocalSaveSystem::GetSaveBinary() const {
    const std::string text = ReadSave().ToJson();
    // This is the size before packing.
    engine::log::Info("Up: " + std::to_string(text.size()) + " bytes");
    return CompressionHelper::CompressBytes(text);
}

// A property whose entry is missing or null keeps its present value.
void LocalSaveSystem::LoadBinary(const engine::Value& save) {
    EachKept([&](const std::string& key) {
        Property* property = UserContext::Instance().Get(key);
        const engine::Value* text = save.Find(key);
        if (property && text && text->IsText()) ReadKept(*property, text->AsText());
    });
}

}  // namespace PimLibs
