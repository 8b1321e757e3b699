#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"

namespace Orvale {

// Parameters of animators whose controllers may lack them: a write is then skipped, a read gives the
// fallback. An animator with a VerifyAnimatorParameter beside it looks each one up only once, so it keeps its
// answers also when the controller changes.
class AnimatorParameterExtensions {
public:
    using Animator = engine::Animator;
    using Hash = engine::NameHash;
    using Names = std::vector<std::string>;

    static bool HasParameter(const Animator& animator, Hash hash);
    static bool ContainsParameter(const engine::Ref<Animator>& animator, Hash hash);  // never remembered

    static void SafeSetFloat(Animator& animator, Hash hash, float value);
    static void SafeSetInteger(Animator& animator, Hash hash, int value);
    static void SafeSetBool(Animator& animator, Hash hash, bool value);
    static void SafeSetTrigger(Animator& animator, Hash hash);
    static float SafeGetFloat(const Animator& animator, Hash hash, float fallback);
    static int SafeGetInt(const Animator& animator, Hash hash, int fallback);
    static bool SafeGetBool(const Animator& animator, Hash hash, bool fallback);
    static bool SafeIsTriggerSet(const Animator& animator, Hash hash);  // whether it is a trigger at all

    // For enemies that are used again. Nothing happens to an absent animator.
    static void ResetAllParametersToDefaults(const engine::Ref<Animator>& animator, const Names& except = {});
    static void ResetAllParametersToZero(const engine::Ref<Animator>& animator, const Names& except = {});
    static void ResetAllTriggers(const engine::Ref<Animator>& animator);
    static void ResetParameterToDefault(const engine::Ref<Animator>& animator, Hash hash);
};

}  // namespace Orvale
