/*
 * Small helpers for scene objects, boxes and tweens. Positions live in one map shared by all
 * callers, so CachePosition has to run before RetrievePosition with the same key. A tween is
 * handed over paused and plays once somebody subscribes.
 */
#include "unused/core/custom_extension.h"

#include <map>

#include "engine/core/log.h"
#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<std::map<std::string, engine::Vec3>> cacheDic;
}

void CustomExtension::CachePosition(const engine::SceneObject& object, const std::string& key) {
    // try_emplace leaves an existing entry alone, so the first position survives a second use of
    // its key.
    if (!cacheDic->try_emplace(key, object.Position()).second)
        throw engine::Error("The key " + key + " has a position already");
}

// The entry stays in the map, so one key can place several objects. An unknown key leaves the
// object where it is.
void CustomExtension::RetrievePosition(engine::SceneObject& object, const std::string& key) {
    const auto found = cacheDic->find(key);
    if (found == cacheDic->end())
        engine::log::Error("Cannot find key " + key);
    else
        object.SetPosition(found->second);
}

void CustomExtension::ApplyAltStretch(engine::Box& box) {
    box.SetAnchor(engine::Anchor::Fill());
    box.SetOffset({});
    box.SetSize({});
}

CustomExtension::ObservedTween CustomExtension::PlayAsObservable(engine::Tween tween) {
    tween.Pause();
    return ObservedTween(std::move(tween));
}

engine::Subscription CustomExtension::ObservedTween::Subscribe(std::function<void()> onEnd) const {
    engine::Tween playing = tween;
    // The callback is set before the tween is released, so its end can't be missed.
    playing.OnEnd(std::move(onEnd)).Pause(false);
    return engine::Subscription([playing]() mutable { playing.Kill(); });
}

}  // namespace Orvale
