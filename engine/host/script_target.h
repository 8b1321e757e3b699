#pragma once

#include <type_traits>

#include "engine/core/type_info.h"

namespace engine {

// Lets scripts reach a described object of which there is one and that is no component. In its source file:
//     static const engine::ScriptTarget shopInScripts([] { return Shop::instance(); });
class ScriptTarget {
public:
    template <class Find>
    explicit ScriptTarget(Find) {
        using Type = std::remove_pointer_t<std::invoke_result_t<Find>>;
        Add(&Type::DescribedType, []() -> void* { return Find()(); });
    }

    static void* Of(const TypeInfo& type);  // none for other types, and while there is no such object

private:
    static void Add(const TypeInfo& (*type)(), void* (*find)());
};

}  // namespace engine
