/*
 * Sets a single coordinate of an object's position, local position or local scale by reading the
 * whole vector, replacing one part in a copy and writing the whole vector back. Each setter is one
 * read and one write of the object, so two of them in a row place it twice. Nothing is kept
 * between calls.
 */
#pragma once

#include <span>

#include "engine/scene/scene_object.h"

namespace ZURExtensions {

// One part of a placement, with the others kept.
struct TransformExtensions {
    using Object = engine::SceneObject;

    static void SetPositionX(Object& object, float x) {
        object.SetPosition(With(object.Position(), &engine::Vec3::x, x));
    }
    static void SetPositionY(Object& object, float y) {
        object.SetPosition(With(object.Position(), &engine::Vec3::y, y));
    }
    static void SetPositionZ(Object& object, float z) {
        object.SetPosition(With(object.Position(), &engine::Vec3::z, z));
    }

    static void SetLocalPositionX(Object& object, float x) {
        object.SetLocalPosition(With(object.LocalPosition(), &engine::Vec3::x, x));
    }
    static void SetLocalPositionY(Object& object, float y) {
        object.SetLocalPosition(With(object.LocalPosition(), &engine::Vec3::y, y));
    }
    static void SetLocalPositionZ(Object& object, float z) {
        object.SetLocalPosition(With(object.LocalPosition(), &engine::Vec3::z, z));
    }

    static void SetLocalScaleX(Object& object, float x) {
        object.SetLocalScale(With(object.LocalScale(), &engine::Vec3::x, x));
    }
    static void SetLocalScaleY(Object& object, float y) {
        object.SetLocalScale(With(object.LocalScale(), &engine::Vec3::y, y));
    }
    static void SetLocalScaleZ(Object& object, float z) {
        object.SetLocalScale(With(object.LocalScale(), &engine::Vec3::z, z));
    }

    // The span owns nothing, so use it at once, before the object's children change.
    static std::span<Object* const> Children(const Object& object) { return object.Children(); }

private:
    // Takes the vector by value and lets the member pointer pick the part: With({1, 2, 3},
    // &Vec3::y, 5) gives {1, 5, 3}.
    static engine::Vec3 With(engine::Vec3 vector, float engine::Vec3::*part, float value) {
        vector.*part = value;
        return vector;
    }
};

struct EngineObjectExtensions {
    template <class T>
    static T* OrNull(const engine::Ref<T>& object) {
        // The plain pointer is a snapshot; across frames, keep the Ref and ask again.
        return object.Get();
    }
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::EngineObjectExtensions;
using ZURExtensions::TransformExtensions;
}  // namespace Orvale
