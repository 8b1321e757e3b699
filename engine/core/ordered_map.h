#pragma once

#include <functional>
#include <list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "engine/core/error.h"

namespace engine {

// A map that keeps its entries in the order in which they were added. Finding, adding and erasing an entry
// take constant time. References to an entry stay valid until this entry is erased. The functions with small
// letters work like those of std::map.
template <class Key, class Value>
class OrderedMap {
    static constexpr bool kIsText = std::is_same_v<Key, std::string>;
    // What a key is looked up by: any kind of text for a map with text keys.
    using Lookup = std::conditional_t<kIsText, std::string_view, const Key&>;

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<const Key, Value>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const value_type& entry : list) (*this)[entry.first] = entry.second;
    }
    OrderedMap(const OrderedMap& other) : entries(other.entries) { FindPlaces(); }
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }
    void swap(OrderedMap& other) noexcept {
        entries.swap(other.entries);
        places.swap(other.places);
    }

    // The value of a key, or nullptr when the map has no such key.
    Value* Find(Lookup key) {
        const auto place = places.find(key);
        return place == places.end() ? nullptr : &place->second->second;
    }
    const Value* Find(Lookup key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    Value& at(Lookup key) {
        if (Value* value = Find(key)) return *value;
        throw Error("the map has no such key");
    }
    const Value& at(Lookup key) const { return const_cast<OrderedMap*>(this)->at(key); }
    bool contains(Lookup key) const { return places.contains(key); }

    // Adds a missing key at the end, with a default value.
    Value& operator[](const Key& key) {
        if (Value* value = Find(key)) return *value;
        entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::tuple<>());
        places.emplace(key, std::prev(entries.end()));
        return entries.back().second;
    }

    // Returns whether the map had the key.
    bool erase(Lookup key) {
        const auto place = places.find(key);
        if (place == places.end()) return false;
        entries.erase(place->second);
        places.erase(place);
        return true;
    }
    iterator erase(const_iterator entry) {
        places.erase(entry->first);
        return entries.erase(entry);
    }
    void clear() {
        entries.clear();
        places.clear();
    }

    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }

    // Maps with the same entries in different orders are not equal.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    struct TextHash {
        using is_transparent = void;  // lets `places` look up a std::string_view without copying it
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    using Hash = std::conditional_t<kIsText, TextHash, std::hash<Key>>;

    // Fills `places` for copied entries.
    void FindPlaces() {
        for (iterator entry = entries.begin(); entry != entries.end(); ++entry)
            places.emplace(entry->first, entry);
    }

    std::list<value_type> entries;
    std::unordered_map<Key, iterator, Hash, std::equal_to<>> places;  // finds the entry of a key
};

}  // namespace engine
