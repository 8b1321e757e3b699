#pragma once

#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

// Gives the item of the highest priority first. Among equal ones the order is always the same, but not that
// in which they came.
template <class T>
class DHeap {
public:
    int Count() const { return static_cast<int>(items.size()); }

    void Add(T item, int priority) {
        items.emplace_back(std::move(item), priority);
        for (std::size_t i = items.size() - 1; i > 0;) {
            const std::size_t parent = (i - 1) / 2;
            if (items[i].second <= items[parent].second) break;
            std::swap(items[i], items[parent]);
            i = parent;
        }
    }

    // Raises an error when there is none.
    T Pop(int& priority) {
        if (items.empty()) throw engine::Error("the heap is empty");
        std::swap(items.front(), items.back());
        std::pair<T, int> top = std::move(items.back());
        items.pop_back();
        SiftDown();
        priority = top.second;
        return std::move(top.first);
    }
    T Pop() {
        int priority;
        return Pop(priority);
    }

private:
    void SiftDown() {
        for (std::size_t i = 0, child; (child = 2 * i + 1) < items.size(); i = child) {
            if (child + 1 < items.size() && items[child + 1].second > items[child].second) ++child;
            if (items[i].second >= items[child].second) break;
            std::swap(items[i], items[child]);
        }
    }

    std::vector<std::pair<T, int>> items;  // the children of i stand at 2i + 1 and 2i + 2
};

}  // namespace Orvale
