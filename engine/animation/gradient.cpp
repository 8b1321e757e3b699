#include "engine/animation/gradient.h"

#include <algorithm>

#include "engine/core/describe.h"

namespace engine {

namespace {

Colour ColourIn(const Value& value) {
    Colour colour;
    ReadValue(colour, value);
    return colour;
}

float PlaceIn(const Value& pair) {
    if (pair.AsList().size() != 2) throw Error("a key of a gradient is a pair: its place, then its value");
    return static_cast<float>(pair.AsList()[0].AsNumber());
}

template <class Key>
std::vector<Key> Sorted(std::vector<Key> keys) {
    std::ranges::stable_sort(keys, {}, &Key::at);
    return keys;
}

// Mixes the values of the two keys around `place`. `keys` must be sorted and not empty.
template <class Key, class Field>
Field Between(const std::vector<Key>& keys, Field Key::*field, float place) {
    const auto next = std::ranges::upper_bound(keys, place, {}, &Key::at);
    if (next == keys.begin()) return keys.front().*field;
    if (next == keys.end()) return keys.back().*field;
    const Key& last = *std::prev(next);
    return Lerp(last.*field, (*next).*field, (place - last.at) / (next->at - last.at));
}

}  // namespace

Gradient::Gradient(Colour from, Colour to) : colours{{0, from}, {1, to}}, alphas{{0, from.a}, {1, to.a}} {}

Gradient::Gradient(std::vector<ColourKey> colours, std::vector<AlphaKey> alphas)
    : colours(Sorted(std::move(colours))), alphas(Sorted(std::move(alphas))) {}

Colour Gradient::At(float place) const {
    const Colour colour = colours.empty() ? Colour::White() : Between(colours, &ColourKey::colour, place);
    return colour.WithAlpha(alphas.empty() ? 1 : Between(alphas, &AlphaKey::alpha, place));
}

void ReadValue(Gradient& gradient, const Value& value) {
    std::vector<Gradient::ColourKey> colours;
    std::vector<Gradient::AlphaKey> alphas;
    if (value.IsObject()) {
        if (const Value* keys = value.Find("colours"))
            for (const Value& key : keys->AsList())
                colours.push_back({PlaceIn(key), ColourIn(key.AsList()[1])});
        if (const Value* keys = value.Find("alphas"))
            for (const Value& key : keys->AsList())
                alphas.push_back({PlaceIn(key), static_cast<float>(key.AsList()[1].AsNumber())});
    } else {
        const Value::List keys = value.IsList() ? value.AsList() : Value::List{value};
        const float distance = keys.size() > 1 ? 1 / static_cast<float>(keys.size() - 1) : 0;
        for (std::size_t i = 0; i < keys.size(); ++i) {
            const bool hasPlace = keys[i].IsList();
            const float at = hasPlace ? PlaceIn(keys[i]) : distance * static_cast<float>(i);
            const Colour colour = ColourIn(hasPlace ? keys[i].AsList()[1] : keys[i]);
            colours.push_back({at, colour});
            alphas.push_back({at, colour.a});
        }
    }
    gradient = {std::move(colours), std::move(alphas)};
}

Value WriteValue(const Gradient& gradient) {
    Value value = Value::Members{{"colours", Value::List{}}, {"alphas", Value::List{}}};
    for (const Gradient::ColourKey& key : gradient.Colours())  // without alpha, which has its own keys
        value["colours"].Add(Value::List{key.at, "#" + key.colour.WithAlpha(1).ToHex()});
    for (const Gradient::AlphaKey& key : gradient.Alphas())
        value["alphas"].Add(Value::List{key.at, key.alpha});
    return value;
}

}  // namespace engine
