#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

// Game code refers to the engine's objects by Ref<T>. The scene owns its objects and components, and decides
// when they end. An asset lives as long as there is a reference to it. Once an object is destroyed, all
// references to it read as absent, but keep its id, so that maps and sets with references as keys still find
// their entries.
namespace engine {

class Referable;
class TypeInfo;

namespace detail {

// What all references to an object point to. The handle stays until the last reference is gone, even if the
// object was destroyed before.
struct Handle {
    Referable* object;  // nullptr when the object is absent
    std::uint64_t id;
    std::uint32_t uses;  // the number of references, plus 1 while the object lives
    bool shared;         // whether the object is destroyed with the last reference, as assets are
};

// Called when at most one use is left. Deletes the object if it is shared, and the handle if it has no use.
void ReleaseObject(Handle* handle);

// Called when game code uses an absent reference as if there were an object. If the type tolerates absence,
// this logs an error and returns a stand-in that does nothing. Else it raises the error. The log gets only
// the first error of each place. If the reference is a field that DESCRIBE lists (describe.h), the error
// names the component and the field.
[[gnu::cold]] Referable* UseOfAbsent(const void* reference, const TypeInfo& type);

}  // namespace detail

class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    virtual const TypeInfo& DynamicType() const = 0;  // the type of this object
    static const TypeInfo& DescribedType();           // the type of this class

    // Each new object gets the next number, so no two objects of a run have the same.
    std::uint64_t Id() const { return handle->id; }
    bool IsA(const TypeInfo& type) const;

protected:
    Referable();
    virtual ~Referable();

    void MakeShared() { handle->shared = true; }  // lets the object end with its last reference
    // All references to the object read as absent now, although the object is only deleted later.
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

    // The object, or nullptr when it is absent. Code in which absence is normal uses this function.
    T* Get() const { return handle ? static_cast<T*>(handle->object) : nullptr; }
    explicit operator bool() const { return handle && handle->object; }

    // Always inlined, because UseOfAbsent takes its return address for the place in the game's code.
    [[gnu::always_inline]] T* operator->() const { return &**this; }
    [[gnu::always_inline]] T& operator*() const {
        if (T* object = Get()) [[likely]]
            return *object;
        return *static_cast<T*>(detail::UseOfAbsent(this, T::DescribedType()));
    }

    // A reference to the same object as a `U`. It is absent when the object is no `U`.
    template <class U>
    Ref<U> As() const {
        Referable* object = handle ? handle->object : nullptr;
        return object && object->IsA(U::DescribedType()) ? Ref<U>(static_cast<U*>(object)) : Ref<U>();
    }

    // 0 for a reference that was never given an object.
    std::uint64_t Id() const { return handle ? handle->id : 0; }

    // Two references to the same object are equal, even when it was destroyed. Compared with a plain pointer,
    // a reference to a destroyed object equals nullptr.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Id() == other.Id();
    }
    // Sorts references by the age of their objects, the oldest first.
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
        if (handle) {
            --handle->uses;
            if (handle->uses <= 1) detail::ReleaseObject(handle);
        }
    }

    detail::Handle* handle = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& reference) const { return reference.Id(); }
};
