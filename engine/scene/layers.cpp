#include "engine/scene/layers.h"

#include <map>
#include <string>

#include "engine/core/error.h"
#include "engine/data/resources.h"

namespace engine {

namespace {

const std::map<std::string, int, std::less<>>& LayerNames() {
    static const auto names = [] {
        std::map<std::string, int, std::less<>> result;
        const Value layers = Value::ParseJson(Resources::Text("Layers").value_or("{}"));
        for (const auto& [name, number] : layers.AsObject())
            result[name] = static_cast<int>(number.AsInteger());
        return result;
    }();
    return names;
}

}  // namespace

int LayerNamed(std::string_view name) {
    const auto layer = LayerNames().find(name);
    if (layer == LayerNames().end()) throw Error("there is no layer \"" + std::string(name) + "\"");
    return layer->second;
}

void ReadValue(LayerMask& field, const Value& value) {
    field = LayerMask::None();
    for (const Value& layer : value.AsList()) {
        // `& 31` keeps the shift below valid, whatever number the data has.
        const int number =
            layer.IsText() ? LayerNamed(layer.AsText()) : static_cast<int>(layer.AsInteger()) & 31;
        field.bits |= 1u << number;
    }
}

Value WriteValue(const LayerMask& field) {
    Value::List layers;
    for (int layer = 0; layer < 32; ++layer)
        if (field.Contains(layer)) layers.push_back(layer);
    return layers;
}

}  // namespace engine
