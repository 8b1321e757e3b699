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
    Ref<Picture> icon;
    Ref<Picture> choices;  // the small sign that marks the whole as an ad
    std::vector<Ref<Picture>> images;
    // `callToAction` is the text of the ad's button. `store` names the store that sells what the ad shows.
    std::string title, callToAction, price, store;
    double stars = 0;  // the rating, up to 5; 0 if there is none
    // Tells what the ad has earned, in millionths of a currency, and that currency.
    Event<std::int64_t, const std::string&> paid = {};
};

// Ads that are a part of a screen. This class has only the ad that a test sets.
class NativeAds : public Service<NativeAds> {
public:
    // If there is no ad, `ad` is null, and `error` says why.
    using OnLoaded = std::function<void(std::shared_ptr<NativeAd> ad, const std::string& error)>;

    virtual void Start(std::function<void()> onEnd);
    virtual void Load(const std::string& unit, OnLoaded onEnd);
    // Names the objects that show the ad. A tap on one of them opens what the ad advertises.
    virtual void Register(const NativeAd& ad, const std::vector<SceneObject*>& parts);

    std::shared_ptr<NativeAd> ad;          // the ad for every unit; if there is none, Load fails
    int loads = 0;                         // how often Load was called
    std::vector<SceneObject*> registered;  // the parts that Register got last
};

}  // namespace engine
