#include "engine/services/native_ads.h"

#include "engine/core/timer.h"

namespace engine {

void NativeAds::Start(std::function<void()> onEnd) { Timer::AfterReal(0, std::move(onEnd)); }

void NativeAds::Load(const std::string&, OnLoaded onEnd) {
    ++loads;
    Timer::AfterReal(0, [onEnd = std::move(onEnd), ad = ad] {
        if (ad)
            onEnd(std::make_shared<NativeAd>(*ad), /*error=*/{});
        else
            onEnd(/*ad=*/nullptr, "No fill");  // what ad networks say when they have no ad
    });
}

void NativeAds::Register(const NativeAd&, const std::vector<SceneObject*>& parts) { registered = parts; }

}  // namespace engine
