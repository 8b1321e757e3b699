#pragma once

#include <functional>
#include <string>

#include "engine/core/event.h"
#include "engine/core/tween.h"
#include "engine/math/vector.h"
#include "engine/ui/box.h"

namespace Orvale::CustomExtension {

// Keeps where an object is now, under a key that is used once, and puts objects there later.
void CachePosition(const engine::SceneObject& object, const std::string& key);
void RetrievePosition(engine::SceneObject& object, const std::string& key);

template <class Map, class Key, class Value>
void AddOrSetValue(Map& map, const Key& key, Value&& value) {
    map[key] = std::forward<Value>(value);
}

constexpr engine::Vec2 MapSizeToWidth(engine::Vec2 size, float width) {
    return {width, size.y * width / size.x};
}
void ApplyAltStretch(engine::Box& box);  // all over its parent

// A tween that waits for somebody who listens. It tells its end once; disposing the subscription before kills
// it.
class ObservedTween {
public:
    explicit ObservedTween(engine::Tween tween) : tween(std::move(tween)) {}
    engine::Subscription Subscribe(std::function<void()> onEnd) const;

private:
    engine::Tween tween;
};
ObservedTween PlayAsObservable(engine::Tween tween);

}  // namespace Orvale::CustomExtension
