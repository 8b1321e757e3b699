#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

// Hands out elements, and keeps released elements so that they can be used again. The element that was
// released last is handed out first. `onNew` creates another element when the pool is empty. `capacity` only
// reserves memory, and does not limit the number of elements.
template <class T>
class ObjectPool {
public:
    using New = std::function<T(const std::string& pool)>;  // `pool` is the pool's name
    using OnGet = std::function<void(const T&, const std::string& pool)>;
    using OnRelease = std::function<void(const T&)>;

    ObjectPool(int capacity, New onNew, OnGet onGet = {}, OnRelease onRelease = {}, std::string name = {})
        : onNew(std::move(onNew)),
          onGet(std::move(onGet)),
          onRelease(std::move(onRelease)),
          name(std::move(name)) {
        if (!this->onNew) throw engine::Error("New action can't be null!");
        stack.reserve(std::max(capacity, 0));
    }

    const std::string& Name() const { return name; }
    int CountAll() const { return made; }  // how many elements the pool has created

    T Get() {
        T element = Take();
        if (onGet) onGet(element, name);
        return element;
    }

    // Does nothing if the element is already in the pool.
    void Release(T element) {
        if (std::ranges::find(stack, element) != stack.end()) return;
        if (onRelease) onRelease(element);
        stack.push_back(std::move(element));
    }

private:
    T Take() {
        if (stack.empty()) {
            T element = onNew(name);
            ++made;
            return element;
        }
        T element = std::move(stack.back());
        stack.pop_back();
        return element;
    }

    std::vector<T> stack;
    New onNew;
    OnGet onGet;
    OnRelease onRelease;
    std::string name;
    int made = 0;
};

}  // namespace Orvale
