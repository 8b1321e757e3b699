#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <iterator>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

struct CollectionExtensions {
    template <class Collection, class Item>
    static bool Contains(const Collection& collection, const Item& item) {
        return std::ranges::find(collection, item) != std::ranges::end(collection);
    }
    template <class Collection>
    static bool IsNullOrEmpty(const Collection& collection) {
        return std::ranges::empty(collection);
    }

    // The value of a key. A missing one is added first.
    template <class Map, class Key>
    static auto& GetDefault(Map& map, const Key& key) {
        return map[key];
    }
    template <class Map, class Key, class Value>
    static auto& GetDefault(Map& map, const Key& key, Value missing) {
        if (!map.contains(key)) map[key] = std::move(missing);
        return map[key];
    }

    // The first key that has this value; an empty one when none has.
    template <class Map, class Value>
    static auto KeyByValue(const Map& map, const Value& value) {
        for (const auto& entry : map)
            if (entry.second == value) return entry.first;
        return std::remove_cvref_t<decltype(map.begin()->first)>();
    }

    // The items whose id was not there before, found while one walks over them:
    //     for (const Card& card : CollectionExtensions::Distinct(cards, &Card::id))
    // The items must outlive the walk.
    template <class Sequence, class Id>
    static auto Distinct(const Sequence& items, Id id) {
        return DistinctItems<Sequence, Id>{items, std::move(id)};
    }

    // Empties a part of an array; all from `start` on without a length.
    template <class T>
    static void Clear(std::vector<T>& array, int start, std::optional<int> length = {}) {
        const int size = static_cast<int>(array.size());
        const int count = length.value_or(size - start);
        if (count <= 0) return;
        Check(start, count, size);
        std::fill_n(array.begin() + start, count, T{});
    }

    // Copies a part of a list, all from `sourceIndex` on without a length. A destination that is too short is
    // made just as long as needed, and keeps only what stands before the copy. `eraseRemainder` empties what
    // stands behind it.
    template <class Source, class T>
    static void Copy(const std::vector<Source>& source, std::vector<T>& destination, int sourceIndex,
                     int destinationIndex, std::optional<int> length = {}, bool eraseRemainder = false) {
        const int size = static_cast<int>(source.size());
        const int count = length.value_or(size - sourceIndex);
        Check(sourceIndex, count, size);
        if (destinationIndex < 0) throw engine::Error("A list has no place before its first");
        const std::size_t begin = static_cast<std::size_t>(destinationIndex), end = begin + count;
        if (destination.size() < end) {
            destination.resize(begin);
            destination.resize(end);
        }
        for (int i = 0; i < count; ++i) destination[begin + i] = static_cast<T>(source[sourceIndex + i]);
        if (eraseRemainder) std::fill(destination.begin() + end, destination.end(), T{});
    }

private:
    static void Check(int start, int count, int size) {
        if (start < 0 || count < 0 || start > size - count)
            throw engine::Error("A list of " + std::to_string(size) + " has no " + std::to_string(count) +
                                " items from " + std::to_string(start) + " on");
    }

    template <class Sequence, class Id>
    struct DistinctItems {
        using Base = decltype(std::begin(std::declval<const Sequence&>()));
        using Key = std::remove_cvref_t<std::invoke_result_t<const Id&, decltype(*std::declval<Base>())>>;

        class Iterator {
        public:
            Iterator(Base at, Base end, const Id& id) : at(at), end(end), id(&id) { SkipKnown(); }
            decltype(auto) operator*() const { return *at; }
            Iterator& operator++() {
                ++at;
                SkipKnown();
                return *this;
            }
            bool operator!=(const Iterator& other) const { return at != other.at; }

        private:
            void SkipKnown() {
                while (at != end && !known.insert(std::invoke(*id, *at)).second) ++at;
            }
            Base at, end;
            const Id* id;
            std::set<Key> known;
        };

        Iterator begin() const { return {std::begin(items), std::end(items), id}; }
        Iterator end() const { return {std::end(items), std::end(items), id}; }

        const Sequence& items;
        Id id;
    };
};

struct ListExtension {
    template <class T>
    static std::vector<T> join(std::vector<T> first, const std::vector<T>& second) {
        first.insert(first.end(), second.begin(), second.end());
        return first;
    }
};

}  // namespace Orvale
