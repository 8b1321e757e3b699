#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

// Something that an event sells for real money.
struct EventBundleIAPInfo {
    int index = 0;
    std::string iap;  // what the store knows it by
    float price = 0;
    std::string rewardType;
    int rewardValue = 0;
};

// Settings and products of the events that other features read.
struct EventStatics {
    static inline engine::PerRun<std::vector<EventBundleIAPInfo>> iapInfos, monkeyEvtIapInfos,
        staticSellingIapInfos;
    static const EventBundleIAPInfo* GetIAPProduct(std::string_view askIap);  // in all three; none without it

    // By the gun's picture name: the skins whose rings of light come with an event.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::vector<int>>> RingMaterialInfo,
        CifiEffectInfo, CubeBulletInfo, TrailBulletInfo;
    // By the gun's picture name and the skin's index: an effect on the gun, and one in place of its muzzle
    // flash.
    using NamesBySkin = engine::OrderedMap<std::string, std::vector<std::string>>;
    static inline engine::PerRun<NamesBySkin> BodyEffectInfo, BurstEffectInfo;
    static inline engine::PerRun<NamesBySkin> SoundBreakerLightInfo;  // "texture;r:g:b" of its lightning
    static inline engine::PerRun<NamesBySkin>
        SkinAttachmentInfo;  // charms in the skin's bundle, joined by "|"
    static bool Lists(const engine::OrderedMap<std::string, std::vector<int>>& table,
                      const std::string& picName, int skin) {
        const auto* skins = table.Find(picName);
        return skins && std::ranges::count(*skins, skin) > 0;
    }
    static std::string OfSkin(const NamesBySkin& table, const std::string& picName, int skin) {
        const auto* names = table.Find(picName);
        return names && skin >= 0 && skin < std::ssize(*names) ? (*names)[skin] : "";
    }
    static inline engine::PerRun<engine::OrderedMap<std::string, std::vector<int>>>
        MaterialPathInfo;  // all skins

    // The bundles that the effects of skins come in, by the effect's name.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::string>> skinEffectDataInfo;
    static void LoadSomethingPrerequisites();  // so far, skins have no effects but their charms
    static void LoadCDNGuns() {}               // the first bundle names no guns of events yet

    // Servers in place of the usual ones, in live builds. No event names any yet.
    static inline engine::PerRun<std::string> dynamicAppsflyerUrl, dynamicAppsflyerPort,
        dynamicLogicServerUrl, dynamicLogicServerPort;

    static constexpr int KILL_BOSS_TOKEN = 20;     // event tokens for a boss
    static constexpr int loginRewardMoney = 3000;  // a day
    static constexpr int PERCENT_PUMPKIN = 0;      // of the enemies that wear an event's hat
};

}  // namespace Orvale
