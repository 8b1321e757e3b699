#include "services/analytics/remote_values.h"

#include "engine/core/log.h"
#include "engine/services/analytics.h"

namespace Orvale {

void RemoteValues::Take(engine::Asset& asset) {
    asset.DynamicType().EachField([&](const engine::Field& field) {
        const std::string text = engine::RemoteConfig::Current().Get(field.name);
        if (text.empty()) return;
        try {
            field.type->readCell(field.In(&asset), text);
            engine::log::Info("--> remote config: " + std::string(field.name) + " = " + text);
        } catch (const engine::Error& error) {
            engine::log::Warning("--> remote config: " + std::string(field.name) + ": " + error.what());
        }
    });
}

}  // namespace Orvale
