#pragma once

#include <type_traits>

#include "engine/core/type_info.h"

namespace engine {

// Scripts (script.h) can read, set and call the described members (describe.h) of all components. A
// ScriptTarget lets them do the same with an object that is no component, if there is only one object of its
// type. In the type's source file:
//     static const engine::ScriptTarget shopInScripts([] { return Shop::instance(); });
class ScriptTarget {
public:
    // `Find` is a lambda that returns a pointer to the object, or null.
    template <class Find>
    explicit ScriptTarget(Find) {
        using Type = std::remove_pointer_t<std::invoke_result_t<Find>>;
        // A lambda without captures can be made anew from its type, so a plain function pointer is enough.
        Add(&Type::DescribedType, []() -> void* { return Find()(); });
    }

    // The object of this type. Null if the type has no ScriptTarget, or if the object doesn't exist now.
    static void* Of(const TypeInfo& type);

private:
    static void Add(const TypeInfo& (*type)(), void* (*find)());
};

}  // namespace engine
