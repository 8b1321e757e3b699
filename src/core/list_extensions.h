#pragma once

#include <functional>
#include <utility>

#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"

namespace ZURExtensions {

// Random picks, and lists of objects switched together.
struct ListExtensions {
    // An empty value out of an empty list.
    template <class List>
    static typename List::value_type RandomElement(const List& list) {
        if (list.empty()) return {};
        return list[engine::Random::Range(0, static_cast<int>(list.size()))];
    }

    // Each as likely as its weight says. An empty value when no weight is above 0, and when the very end is
    // drawn.
    template <class List, class Weight>
    static typename List::value_type RandomElementByWeight(const List& list, const Weight& weight) {
        if (list.empty()) return {};
        const auto weightOf = [&](const auto& item) { return static_cast<float>(std::invoke(weight, item)); };
        float total = 0, sum = 0;
        for (const auto& item : list) total += weightOf(item);
        const float drawn = engine::Random::Range(0.0f, total);
        for (const auto& item : list) {
            sum += weightOf(item);
            if (drawn < sum) return item;
        }
        return {};
    }

    template <class List>
    static void Shuffle(List& list) {
        for (int count = static_cast<int>(list.size()); count > 1;) {
            const int other = random->Range(0, count);
            Swap(list, --count, other);
        }
    }

    // Does nothing for a place outside the list.
    template <class List>
    static void Swap(List& list, int index1, int index2) {
        const int size = static_cast<int>(list.size());
        if (index1 < 0 || index2 < 0 || index1 >= size || index2 >= size || index1 == index2) return;
        std::swap(list[index1], list[index2]);
    }

    // Of scene objects, or of components, whose objects are meant.
    template <class List>
    static void EnableAll(const List& list) {
        SetAllActive(list, true);
    }
    template <class List>
    static void DisableAll(const List& list) {
        SetAllActive(list, false);
    }

private:
    template <class List>
    static void SetAllActive(const List& list, bool active) {
        for (const auto& item : list) {
            if constexpr (requires { item->Object(); })
                item->Object().SetActive(active);
            else
                item->SetActive(active);
        }
    }

    struct ShuffleSource : engine::RandomSource {
        ShuffleSource() : RandomSource(static_cast<std::uint64_t>(engine::Time::Frame())) {}
    };
    static inline engine::PerRun<ShuffleSource> random;  // so that shuffles change no other rolls
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::ListExtensions;
}
