#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/value.h"

// The one run-time table of a type: its name, base, fields and operations. Text tables, JSON, templates,
// copies, scripts, data binding and error messages all read it. `describe.h` fills it.
namespace engine {

class Referable;
class TypeInfo;

// Finds what a reference in data names, seen from the object whose field is read.
class ReferenceFinder {
public:
    virtual ~ReferenceFinder() = default;
    // Raises an error when there is no such thing.
    virtual Referable* Find(std::string_view path, const TypeInfo& type) = 0;
};

// What can be done with a field of one C++ type.
struct ValueType {
    void (*copy)(void* to, const void* from);
    void (*read)(void* field, const Value& value, ReferenceFinder* finder);  // raises an error when it can't
    Value (*write)(const void* field);
    void (*readCell)(void* field, std::string_view cell);  // a cell of a text table
    // Replaces the objects that the field refers to; nothing for types without references.
    void (*redirect)(void* field, Referable* (*replace)(Referable* object, void* context), void* context);
    bool (*holds)(const void* field, const void* address);  // in it, or in an element of its list
    const TypeInfo& (*target)();  // of a reference or a list of references; else nothing
    bool isText;
    bool copiesTarget;                          // a list that makes its elements from the one that data names
    std::int64_t (*number)(const void* field);  // of a whole number or an enumeration; else nothing
};

struct Field {
    const char* name;
    std::size_t offset;
    const ValueType* type;
    const char* emptyCell;  // text that stands for an empty cell of a table; nothing: must not be empty
    void* staticAddress = nullptr;  // of a static field

    void* In(void* object) const {
        return staticAddress ? staticAddress : static_cast<std::byte*>(object) + offset;
    }
    const void* In(const void* object) const { return In(const_cast<void*>(object)); }
};

struct Operation {
    const char* name;
    std::size_t parameters;
    Value (*call)(void* object, std::span<const Value> arguments);
};

// Which of the hooks below a component has of its own, or from a class above. Says nothing of other types.
struct Hooks {
    bool frame, lateFrame, physicsStep, sceneStart;
};

class TypeInfo {
public:
    std::string name;       // without namespaces and enclosing classes
    std::string qualified;  // with them
    const TypeInfo* base = nullptr;
    std::size_t size = 0;
    void* (*create)() = nullptr;  // nothing for abstract types
    std::vector<Field> fields;    // own ones, in the order described
    std::vector<Operation> operations;
    bool toleratesAbsence = false;  // kToleratesAbsence in the type
    int frameOrder = 0;             // kFrameOrder in the type: lower ones run earlier
    Hooks hooks{};

    bool IsA(const TypeInfo& other) const {
        for (const TypeInfo* type = this; type; type = type->base)
            if (type == &other) return true;
        return false;
    }
    // Own ones first, then those of the bases.
    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    // Bases first.
    template <class Action>
    void EachField(Action&& action) const {
        if (base) base->EachField(action);
        for (const Field& field : fields) action(field);
    }

    // By short name; by qualified name where two types share the short one. Raises an error for none.
    static const TypeInfo& Named(std::string_view name);
    static const TypeInfo* Find(std::string_view name);
    // All described types that can be made and derive from `base`, by name.
    static std::vector<const TypeInfo*> DerivedFrom(const TypeInfo& base);
};

// "StreetLamp" for the mangled name of any type, described or not.
std::string ShortTypeName(const char* mangledName);

// While one lives, records are read and written as other programs have them: members without a field are
// passed over, null leaves a field as it is, and enumerations are written as numbers.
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

// Reads the members of `value` into the described fields of `object`. Raises an error that names the field,
// also for a member that is no field.
void ReadFields(void* object, const TypeInfo& type, const Value& value, ReferenceFinder* finder = nullptr);
Value WriteFields(const void* object, const TypeInfo& type);
void CopyFields(void* to, const void* from, const TypeInfo& type);

// Calls an operation by name. Raises an error when there is none or the arguments don't fit.
Value CallOperation(void* object, const TypeInfo& type, std::string_view name,
                    std::span<const Value> arguments);

template <class T>
void FromJson(T& record, std::string_view json) {
    ReadFields(&record, T::DescribedType(), Value::ParseJson(json));
}
template <class T>
std::string ToJson(const T& record, int indent = -1) {
    return WriteFields(&record, T::DescribedType()).ToJson(indent);
}

}  // namespace engine
