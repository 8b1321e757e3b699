#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"

namespace Orvale {

// Safe access to the parameters of animators. Many kinds of enemies share code, but not every controller has
// every parameter. Writing a parameter that the controller lacks does nothing, and reading it gives the
// fallback.
class AnimatorParameterExtensions {
public:
    using Animator = engine::Animator;
    using Hash = engine::NameHash;
    using Names = std::vector<std::string>;

    // Whether the controller has the parameter. If the animator's object has a VerifyAnimatorParameter, the
    // first answer is cached there, and stays the same even when the animator gets another controller.
    static bool HasParameter(const Animator& animator, Hash hash);
    // The same without the cache. An absent animator has no parameters.
    static bool ContainsParameter(const engine::Ref<Animator>& animator, Hash hash);

    static void SafeSetFloat(Animator& animator, Hash hash, float value);
    static void SafeSetInteger(Animator& animator, Hash hash, int value);
    static void SafeSetBool(Animator& animator, Hash hash, bool value);
    static void SafeSetTrigger(Animator& animator, Hash hash);
    static float SafeGetFloat(const Animator& animator, Hash hash, float fallback);
    static int SafeGetInt(const Animator& animator, Hash hash, int fallback);
    static bool SafeGetBool(const Animator& animator, Hash hash, bool fallback);
    // Despite its name, this says whether the controller has such a trigger, and not whether it is set.
    static bool SafeIsTriggerSet(const Animator& animator, Hash hash);

    // These prepare an enemy's animator for another life or another state. Triggers are always reset,
    // whatever their initial value is. Without an animator, the functions do nothing. `except` holds the
    // names of parameters that keep their values.
    static void ResetAllParametersToDefaults(const engine::Ref<Animator>& animator, const Names& except = {});
    static void ResetAllParametersToZero(const engine::Ref<Animator>& animator, const Names& except = {});
    static void ResetAllTriggers(const engine::Ref<Animator>& animator);
    static void ResetParameterToDefault(const engine::Ref<Animator>& animator, Hash hash);
};

}  // namespace Orvale
