#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/value.h"

// What the engine knows of a type while the game runs: its name, base, fields and operations.
// DESCRIBE in describe.h collects this. Text tables, JSON, templates, copies, scripts, data binding
// and error messages use it.
namespace engine {

class Referable;
class TypeInfo;

// Finds the object to which a reference in a data file refers. The data has the object's path. In templates,
// paths begin at the object with the field.
class ReferenceFinder {
public:
    virtual ~ReferenceFinder() = default;
    // Raises an error when there is no object at this path.
    virtual Referable* Find(std::string_view path, const TypeInfo& type) = 0;
};

// How the engine handles fields of one C++ type.
struct ValueType {
    void (*copy)(void* to, const void* from);
    // `read` takes JSON, and `readCell` a cell of a text table. Both raise an error when the data doesn't fit
    // the type.
    void (*read)(void* field, const Value& value, ReferenceFinder* finder);
    Value (*write)(const void* field);
    void (*readCell)(void* field, std::string_view cell);
    // Replaces the objects to which the field refers by what `replace` returns. This function also gets the
    // `context`. nullptr for types without references.
    void (*redirect)(void* field, Referable* (*replace)(Referable* object, void* context), void* context);
    // Whether the address lies in the field, or in an element of its list. With this, an error about an
    // absent reference can name the field.
    bool (*holds)(const void* field, const void* address);
    const TypeInfo& (*target)();  // the type that a reference or a list of references refers to, else nullptr
    bool isText;
    bool copiesTarget;  // only true for a ListOf, which shows copies of a widget (list_of.h)
    // The value of an integer or enumeration. nullptr for other types.
    std::int64_t (*number)(const void* field);
};

struct Field {
    const char* name;
    std::size_t offset;
    const ValueType* type;
    const char* emptyCell;          // replaces an empty cell of a table. nullptr: only texts may be empty
    void* staticAddress = nullptr;  // where a static field is. nullptr for all other fields

    void* In(void* object) const {
        return staticAddress ? staticAddress : static_cast<std::byte*>(object) + offset;
    }
    const void* In(const void* object) const { return In(const_cast<void*>(object)); }
};

// A function of a type that data and scripts can call by its name.
struct Operation {
    const char* name;
    std::size_t parameters;  // the number of parameters
    Value (*call)(void* object, std::span<const Value> arguments);
};

// Whether a component type or its bases override OnFrame, OnLateFrame, OnPhysicsStep and OnSceneStart. The
// engine only calls those that are overridden. For types that are no components this means nothing.
struct Hooks {
    bool frame, lateFrame, physicsStep, sceneStart;
};

class TypeInfo {
public:
    std::string name;       // without namespaces and enclosing classes
    std::string qualified;  // the name with namespaces and enclosing classes
    const TypeInfo* base = nullptr;
    std::size_t size = 0;
    void* (*create)() = nullptr;        // nullptr for types without a default constructor
    std::vector<Field> fields;          // in the order of DESCRIBE, without the fields of the base
    std::vector<Operation> operations;  // without those of the base
    // Set by kToleratesAbsence in the type. The use of an absent reference to such a type is logged and has
    // no effect, while other types raise an error.
    bool toleratesAbsence = false;
    int frameOrder = 0;  // set by kFrameOrder in the type: frames of types with a lower number run earlier
    Hooks hooks{};

    bool IsA(const TypeInfo& other) const {
        for (const TypeInfo* type = this; type; type = type->base)
            if (type == &other) return true;
        return false;
    }
    // These two look in the type first, then in its bases. They return nullptr when there is no such name.
    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    // Begins with the fields of the bases.
    template <class Action>
    void EachField(Action&& action) const {
        if (base) base->EachField(action);
        for (const Field& field : fields) action(field);
    }

    // Both take a short or a qualified name. A short name that several types share is an error. If there is
    // no such type, Named raises an error and Find returns nullptr.
    static const TypeInfo& Named(std::string_view name);
    static const TypeInfo* Find(std::string_view name);
    // All described types that derive from `base` and can be created, sorted by name.
    static std::vector<const TypeInfo*> DerivedFrom(const TypeInfo& base);
};

// The name without namespaces, such as "StreetLamp". The type need not be described.
std::string ShortTypeName(const char* mangledName);

// While an object of this class lives, records are read and written in the form that servers use: members
// without a field are skipped, null leaves a field as it is, and enumerations are written as numbers.
class ForeignRecords {
public:
    ForeignRecords() : before(std::exchange(areExpected, true)) {}
    ~ForeignRecords() { areExpected = before; }
    ForeignRecords(const ForeignRecords&) = delete;
    static bool AreExpected() { return areExpected; }

private:
    static thread_local bool areExpected;
    const bool before;
};

// Reads the members of `value` into the described fields of `object`. Raises an error with the field's name
// when a value is wrong, and when a member has no field (except with ForeignRecords or NewerRecords). Fields
// without a member stay as they are. Without a `finder`, references raise an error.
void ReadFields(void* object, const TypeInfo& type, const Value& value, ReferenceFinder* finder = nullptr);
Value WriteFields(const void* object, const TypeInfo& type);
void CopyFields(void* to, const void* from, const TypeInfo& type);  // leaves static fields out

// Calls an operation by name. Raises an error when there is none or the arguments don't fit.
Value CallOperation(void* object, const TypeInfo& type, std::string_view name,
                    std::span<const Value> arguments);

template <class T>
void FromJson(T& record, std::string_view json) {
    ReadFields(&record, T::DescribedType(), Value::ParseJson(json));
}
// `indent` is the number of spaces for each level. With -1 the whole text is a single line.
template <class T>
std::string ToJson(const T& record, int indent = -1) {
    return WriteFields(&record, T::DescribedType()).ToJson(indent);
}

}  // namespace engine
