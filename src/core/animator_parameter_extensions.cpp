#include "core/animator_parameter_extensions.h"

#include <algorithm>
#include <span>

#include "core/verify_animator_parameter.h"
#include "engine/animation/controller.h"

namespace Orvale {

using engine::Animator, engine::Parameter, engine::ParameterKind, engine::Ref;

namespace {

std::span<const Parameter> ParametersOf(const Ref<Animator>& animator) {
    if (!animator || !animator->GetController()) return {};
    return animator->GetController()->Parameters();
}

// A trigger has no value that could be set, so it is reset and `value` is ignored.
void SetParameter(Animator& animator, const Parameter& parameter, double value) {
    switch (parameter.kind) {
        case ParameterKind::Float:
            return animator.SetFloat(parameter.hash, static_cast<float>(value));
        case ParameterKind::Int:
            return animator.SetInt(parameter.hash, engine::ToInt(value));
        case ParameterKind::Bool:
            return animator.SetBool(parameter.hash, value != 0);
        case ParameterKind::Trigger:
            return animator.ResetTrigger(parameter.hash);
    }
}

bool IsIn(const std::vector<std::string>& names, const Parameter& parameter) {
    return std::ranges::find(names, parameter.name) != names.end();
}

}  // namespace

bool AnimatorParameterExtensions::HasParameter(const Animator& animator, Hash hash) {
    const Ref<VerifyAnimatorParameter> cache = animator.Get<VerifyAnimatorParameter>();
    if (!cache) return animator.HasParameter(hash);
    const auto [entry, isNew] = cache->Keys.try_emplace(hash.value);
    if (isNew) entry->second = animator.HasParameter(hash);
    return entry->second;
}

bool AnimatorParameterExtensions::ContainsParameter(const Ref<Animator>& animator, Hash hash) {
    return animator && animator->HasParameter(hash);
}

void AnimatorParameterExtensions::SafeSetFloat(Animator& animator, Hash hash, float value) {
    if (HasParameter(animator, hash)) animator.SetFloat(hash, value);
}
void AnimatorParameterExtensions::SafeSetInteger(Animator& animator, Hash hash, int value) {
    if (HasParameter(animator, hash)) animator.SetInt(hash, value);
}
void AnimatorParameterExtensions::SafeSetBool(Animator& animator, Hash hash, bool value) {
    if (HasParameter(animator, hash)) animator.SetBool(hash, value);
}
void AnimatorParameterExtensions::SafeSetTrigger(Animator& animator, Hash hash) {
    if (HasParameter(animator, hash)) animator.SetTrigger(hash);
}

float AnimatorParameterExtensions::SafeGetFloat(const Animator& animator, Hash hash, float fallback) {
    return HasParameter(animator, hash) ? animator.GetFloat(hash) : fallback;
}
int AnimatorParameterExtensions::SafeGetInt(const Animator& animator, Hash hash, int fallback) {
    return HasParameter(animator, hash) ? animator.GetInt(hash) : fallback;
}
bool AnimatorParameterExtensions::SafeGetBool(const Animator& animator, Hash hash, bool fallback) {
    return HasParameter(animator, hash) ? animator.GetBool(hash) : fallback;
}

bool AnimatorParameterExtensions::SafeIsTriggerSet(const Animator& animator, Hash hash) {
    return animator.GetController() &&
           std::ranges::any_of(animator.GetController()->Parameters(), [hash](const Parameter& parameter) {
               return parameter.hash == hash && parameter.kind == ParameterKind::Trigger;
           });
}

void AnimatorParameterExtensions::ResetAllParametersToDefaults(const Ref<Animator>& animator,
                                                               const Names& except) {
    for (const Parameter& parameter : ParametersOf(animator))
        if (!IsIn(except, parameter)) SetParameter(*animator, parameter, parameter.initial);
}

void AnimatorParameterExtensions::ResetAllParametersToZero(const Ref<Animator>& animator,
                                                           const Names& except) {
    for (const Parameter& parameter : ParametersOf(animator))
        if (!IsIn(except, parameter)) SetParameter(*animator, parameter, 0);
}

void AnimatorParameterExtensions::ResetAllTriggers(const Ref<Animator>& animator) {
    for (const Parameter& parameter : ParametersOf(animator))
        if (parameter.kind == ParameterKind::Trigger) animator->ResetTrigger(parameter.hash);
}

void AnimatorParameterExtensions::ResetParameterToDefault(const Ref<Animator>& animator, Hash hash) {
    for (const Parameter& parameter : ParametersOf(animator))
        if (parameter.hash == hash) return SetParameter(*animator, parameter, parameter.initial);
}

}  // namespace Orvale
