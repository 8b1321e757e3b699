#pragma once

#include <concepts>
#include <vector>

#include "engine/core/describe.h"
#include "engine/scene/scene_object.h"

namespace engine {

// Shows one copy of a widget, or of a component of the game, for each element of a list. The value of this
// field in data is the path of the pattern to copy. The pattern itself stays hidden, and the copies follow it
// among its siblings.
//
//     rows.Show(guns, [this](Button& row, const Gun& gun) { row.SetText(gun.name); });
template <class T>
class ListOf {
public:
    using ReferenceTarget = T;  // tells DESCRIBE that data names a T for this field

    // Fills a copy for each element. Copies from an earlier call are used again, so `fill` has to set
    // everything that can differ between elements. It can take the element's index as a third parameter.
    template <class Elements, class Fill>
    void Show(Elements&& elements, Fill&& fill) {
        int index = 0;
        for (const auto& element : elements) {
            T& widget = Prepare(index);
            if constexpr (std::invocable<Fill&, T&, decltype(element), int>)
                fill(widget, element, index);
            else
                fill(widget, element);
            ++index;
        }
        SetCount(index);
    }
    void Clear() { SetCount(0); }

    int Count() const { return count; }
    T& operator[](int index) const {
        if (index < 0 || index >= count)
            throw Error("there is no widget " + std::to_string(index) + " in a list of " +
                        std::to_string(count));
        return *copies[static_cast<std::size_t>(index)];
    }

private:
    template <class U>
    friend void ReadValue(ListOf<U>& field, const Value& value, ReferenceFinder* finder);
    template <class U>
    friend Value WriteValue(const ListOf<U>& field);
    template <class U>
    friend void Redirect(ListOf<U>& field, detail::Replace replace, void* context);  // see describe.h

    // Shows the copy with this index, and makes it first if there is none yet.
    T& Prepare(int index) {
        SceneObject& pattern = original->Object();
        if (index == 0) pattern.SetActive(false);
        if (index == static_cast<int>(copies.size())) {
            const Ref<SceneObject> copy = SceneObject::Clone(pattern, pattern.Parent());
            copy->SetName(pattern.Name() + " " + std::to_string(index + 1));
            copy->SetPlaceAmongSiblings(pattern.PlaceAmongSiblings() + index + 1);
            copies.push_back(copy->Get<T>());
        }
        T& widget = *copies[static_cast<std::size_t>(index)];
        widget.Object().SetActive(true);
        return widget;
    }
    // Hides the copies that the list no longer needs.
    void SetCount(int next) {
        // Without elements, Prepare was not called and has not hidden the pattern.
        if (next == 0 && original) original->Object().SetActive(false);
        for (int i = next; i < static_cast<int>(copies.size()); ++i)
            copies[static_cast<std::size_t>(i)]->Object().SetActive(false);
        count = next;
    }

    // The pattern. This has to be the first member, so that the log names the field if the pattern is absent.
    Ref<T> original;
    std::vector<Ref<T>> copies;  // all copies that were ever made
    int count = 0;               // how many of them are shown
};

template <class T>
void ReadValue(ListOf<T>& field, const Value& value, ReferenceFinder* finder) {
    detail::Read(field.original, value, finder);
}
template <class T>
Value WriteValue(const ListOf<T>& field) {
    return detail::Write(field.original);
}
template <class T>
void Redirect(ListOf<T>& field, detail::Replace replace, void* context) {
    detail::RedirectAll(field.original, replace, context);
    detail::RedirectAll(field.copies, replace, context);
}

}  // namespace engine
