#pragma once

#include <array>
#include <cstddef>
#include <utility>

namespace Orvale {

// A small table whose entries are fixed and keep their order. The compiler builds it, so it takes no time
// when the game starts.
//     constexpr ConstantMap<CardRarity, std::string_view, 1> kColours{{{{CardRarity::Common, "#C3C4C6"}}}};
template <class Key, class Value, std::size_t count>
struct ConstantMap {
    std::array<std::pair<Key, Value>, count> entries;

    // Gives null when the table lacks the key.
    constexpr const Value* Find(const Key& key) const {
        for (const auto& entry : entries)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    constexpr auto begin() const { return entries.begin(); }
    constexpr auto end() const { return entries.end(); }
    constexpr std::size_t size() const { return count; }
};

}  // namespace Orvale
