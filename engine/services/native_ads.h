#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/render/picture.h"
#include "engine/scene/scene_object.h"
#include "engine/services/service.h"

namespace engine {

// The parts of an ad that a screen shows in its own way. Each may be missing.
struct NativeAd {
    Ref<Picture> icon, choices;
    std::vector<Ref<Picture>> images;
    std::string title, callToAction, price, store;
    double stars = 0;
    Event<std::int64_t, const std::string&> paid = {};  // millionths, and of which currency
};

// Ads that stand inside screens. Locally there is only what a test puts there.
class NativeAds : public Service<NativeAds> {
public:
    using OnLoaded = std::function<void(std::shared_ptr<NativeAd> ad, const std::string& error)>;

    virtual void Start(std::function<void()> onEnd);
    virtual void Load(const std::string& unit, OnLoaded onEnd);
    // The objects that show it: taps on them are for the ad.
    virtual void Register(const NativeAd& ad, const std::vector<SceneObject*>& parts);

    std::shared_ptr<NativeAd> ad;  // that every unit gets; none: no fill
    int loads = 0;
    std::vector<SceneObject*> registered;  // last
};

}  // namespace engine
