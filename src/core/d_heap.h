#pragma once

#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

// A priority queue: Pop gives the item with the highest priority. Items of equal priority don't come out in
// the order in which they were added, but the same calls always lead to the same order.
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

    // Removes the item with the highest priority, and writes this priority to `priority`. Raises an error
    // when the heap is empty.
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
    // Moves the first item down until no child has a higher priority.
    void SiftDown() {
        std::size_t parent = 0;
        for (std::size_t child = 1; child < items.size(); child = 2 * parent + 1) {
            const bool hasSibling = child + 1 < items.size();
            if (hasSibling && items[child + 1].second > items[child].second) ++child;
            if (items[parent].second >= items[child].second) break;
            std::swap(items[parent], items[child]);
            parent = child;
        }
    }

    // Each item with its priority, as a binary heap: the children of item i are the items 2i + 1 and 2i + 2.
    std::vector<std::pair<T, int>> items;
};

}  // namespace Orvale
