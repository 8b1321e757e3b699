#pragma once

#include <functional>
#include <utility>

#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"

namespace ZURExtensions {

// Picks random items of a list, shuffles lists, and switches all objects of a list on or off.
struct ListExtensions {
    // Gives an empty value if the list is empty.
    template <class List>
    static typename List::value_type RandomElement(const List& list) {
        if (list.empty()) return {};
        return list[engine::Random::Range(0, static_cast<int>(list.size()))];
    }

    // Picks an item; twice the weight makes an item twice as likely. `weight` is a function or a field of the
    // item. If no weight is above 0, the result is an empty value. In very rare cases the result is empty
    // anyway, because the random number can equal the total, which lies beyond the last item.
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
        for (int last = static_cast<int>(list.size()) - 1; last > 0; --last) {
            const int other = random->Range(0, last + 1);
            Swap(list, last, other);
        }
    }

    // Does nothing if an index lies outside the list.
    template <class List>
    static void Swap(List& list, int index1, int index2) {
        const int size = static_cast<int>(list.size());
        if (index1 < 0 || index2 < 0 || index1 >= size || index2 >= size || index1 == index2) return;
        std::swap(list[index1], list[index2]);
    }

    // The list holds scene objects, or components. For a component, its whole object is switched.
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

    // Shuffles have random numbers of their own, so that they don't change those of the rest of the game. The
    // seed is the number of the frame in which the first shuffle happens.
    struct ShuffleSource : engine::RandomSource {
        ShuffleSource() : RandomSource(static_cast<std::uint64_t>(engine::Time::Frame())) {}
    };
    static inline engine::PerRun<ShuffleSource> random;
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::ListExtensions;
}
