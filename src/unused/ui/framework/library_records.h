/*
 * Plain records, and an event that keeps even its name and number as texts in one map.
 */
#pragma once

#include <map>

#include "engine/scene/asset.h"
#include "engine/text/format.h"

namespace PimLibs {

struct ItemAmount {
    DESCRIBED_RECORD()
    std::string Name;
    int Value = 0;
};

// The source texts from which a new table's classes are made.
class PimTemplate : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::string Name, EditorClass, PostProcessorClass, AssetClass, DataClass;
};

// Something to report, with parameters.
struct LogEvent {
    LogEvent(const std::string& name, float value)
        : Params{{"Name", name}, {"Value", engine::Format("{0}", value)}} {}

    // Replaces an earlier text under the same key, "Name" and "Value" included.
    LogEvent& Param(const std::string& key, const std::string& value) {
        Params[key] = value;
        return *this;
    }
    // Asking for a missing key adds it with an empty text, and Has is true from then on. Name and
    // Value throw instead.
    std::string& operator[](const std::string& key) { return Params[key]; }
    bool Has(const std::string& key) const { return Params.contains(key); }
    const std::string& Name() const { return Params.at("Name"); }
    float Value() const {
        return static_cast<float>(engine::Value::ParseJson(Params.at("Value")).AsNumber());
    }

    std::map<std::string, std::string> Params;
};

}  // namespace PimLibs
