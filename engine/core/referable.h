#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

// How game code looks at engine objects. A scene object or component has one owner, the scene; an asset
// lives as long as somebody refers to it. A destroyed object reads as absent everywhere at once, but keeps
// its identity, so that maps and sets keyed by references still find it.
namespace engine {

class Referable;
class TypeInfo;

namespace detail {

struct Handle {
    Referable* object;
    std::uint64_t id;
    std::uint32_t uses;  // references, and the object itself while it lives
    bool shared;         // the last reference takes the object with it
};

void ReleaseObject(Handle* handle);

// Somebody used an absent reference. Reports it once, with the owner's path and the field's name where the
// reference is a described field. Gives the do-nothing stand-in of types that tolerate absence; raises an
// error for all others.
[[gnu::cold]] Referable* UseOfAbsent(const void* reference, const TypeInfo& type);

}  // namespace detail

class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    virtual const TypeInfo& DynamicType() const = 0;
    static const TypeInfo& DescribedType();

    // Grows with every object made; never used twice in a run.
    std::uint64_t Id() const { return handle->id; }
    bool IsA(const TypeInfo& type) const;

protected:
    Referable();
    virtual ~Referable();

    void MakeShared() { handle->shared = true; }
    // From now on every reference reads as absent.
    void BecomeAbsent() { handle->object = nullptr; }
    bool IsAbsent() const { return !handle->object; }

private:
    template <class>
    friend class Ref;
    friend void detail::ReleaseObject(detail::Handle*);

    detail::Handle* handle;
};

template <class T>
class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : handle(object ? static_cast<const Referable*>(object)->handle : nullptr) { Hold(); }
    Ref(T& object) : Ref(&object) {}
    Ref(const Ref& other) : handle(other.handle) { Hold(); }
    Ref(Ref&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : handle(other.handle) {
        Hold();
    }
    ~Ref() { Release(); }

    Ref& operator=(Ref other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }

    // The object, or nullptr when it is absent: for the places where absence is normal.
    T* Get() const { return handle ? static_cast<T*>(handle->object) : nullptr; }
    explicit operator bool() const { return handle && handle->object; }

    // Always inlined: the uses of absent references are told apart by where they stand.
    [[gnu::always_inline]] T* operator->() const { return &**this; }
    [[gnu::always_inline]] T& operator*() const {
        if (T* object = Get()) [[likely]]
            return *object;
        return *static_cast<T*>(detail::UseOfAbsent(this, T::DescribedType()));
    }

    // The same object seen as another type; absent when it is none.
    template <class U>
    Ref<U> As() const {
        Referable* object = handle ? handle->object : nullptr;
        return object && object->IsA(U::DescribedType()) ? Ref<U>(static_cast<U*>(object)) : Ref<U>();
    }

    std::uint64_t Id() const { return handle ? handle->id : 0; }

    // References are equal when they look at the same object, also after its end. Against nullptr they tell
    // whether there is an object now.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Id() == other.Id();
    }
    template <class U>
    auto operator<=>(const Ref<U>& other) const {
        return Id() <=> other.Id();
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    bool operator==(const T* object) const { return Get() == object; }

private:
    template <class>
    friend class Ref;

    void Hold() const {
        if (handle) ++handle->uses;
    }
    void Release() {
        if (handle && --handle->uses <= 1) detail::ReleaseObject(handle);
    }

    detail::Handle* handle = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& reference) const { return reference.Id(); }
};
