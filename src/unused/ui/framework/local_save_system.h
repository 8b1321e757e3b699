#pragma once

#include <set>

#include "ui/framework/systems.h"
#include "unused/ui/framework/config_property.h"

namespace PimLibs {

// Keeps the properties in the settings store that the table of properties marks for it.
class LocalSaveSystem : public SystemOf<LocalSaveSystem> {
public:
    void Setup() override;  // loads as soon as there is a table, and again with each new one

    void Load();  // a property that is made later gets its stored value then
    void Save(const std::string& key);
    bool SaveAll();  // false when nothing has changed since the last time
    void Clear(const std::string& key);
    void ClearAll();  // of every property, kept or not

    // All kept properties as one object of texts; null where there is no such property.
    engine::Value ReadSave() const;
    std::string GetSaveBinary() const;  // the same as JSON, packed by CompressionHelper
    void LoadBinary(const engine::Value& save);

private:
    template <class Action>
    void EachKept(const Action& action) const;

    bool isDirty = false;
    std::set<std::string> known;  // the kept properties that there are
    engine::Subscription changes;
    ContextProperty<engine::Ref<ConfigProperty>> configProperty;
};

}  // namespace PimLibs
