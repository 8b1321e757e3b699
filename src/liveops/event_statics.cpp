#include "liveops/event_statics.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/data/resources.h"
#include "loading/bundle_util.h"

namespace Orvale {

namespace {

// What the file leaves out stays as it was.
void Read(const engine::Value* entries, EventStatics::NamesBySkin& table) {
    if (!entries) return;
    table.clear();
    for (const engine::Value& entry : entries->AsList()) {
        const engine::Value *gun = entry.Find("key"), *names = entry.Find("value");
        if (!gun || !names) continue;
        for (const engine::Value& name : names->AsList()) table[gun->AsText()].push_back(name.AsText());
    }
}

}  // namespace

const EventBundleIAPInfo* EventStatics::GetIAPProduct(std::string_view askIap) {
    for (auto* products : {&iapInfos, &monkeyEvtIapInfos, &staticSellingIapInfos}) {
        const auto found = std::ranges::find(**products, askIap, &EventBundleIAPInfo::iap);
        if (found != (*products)->end()) return &*found;
    }
    return nullptr;
}

void EventStatics::LoadSomethingPrerequisites() {
    auto text = BundleUtil::firstBundle()->Text("eventAffectResource");
    if (!text) text = engine::Resources::Text("DataEvents/eventAffectResource");
    if (!text || text->empty()) return;
    const engine::Value tables = engine::Value::ParseJson(*text);
    Read(tables.Find("GUN_ACCESORY_INFOS"), *SkinAttachmentInfo);
    Read(tables.Find("SOUNDBREAKER_LIGHT"), *SoundBreakerLightInfo);
}

}  // namespace Orvale
