#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/is_one_of.h"
#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace engine {
class ContentBundle;
}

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

    // ---- Effects of skins that come with events: eventAffectResource.json, which tools/make_skins.py
    // writes. By the gun's picture name, the skins (a number each) that have one.
    using SkinLists = engine::OrderedMap<std::string, std::vector<int>>;
    static inline engine::PerRun<SkinLists> MaterialPathInfo;  // all skins
    static inline engine::PerRun<SkinLists> FlameBulletInfo, TrailBulletInfo, CubeBulletInfo, CifiEffectInfo,
        RingMaterialInfo;
    // By the gun's picture name and the skin's index, the effect's name; empty for none.
    using NamesBySkin = engine::OrderedMap<std::string, std::vector<std::string>>;
    static inline engine::PerRun<NamesBySkin> SoundBreakerLightInfo, BodyEffectInfo;
    static inline engine::PerRun<NamesBySkin> BurstEffectInfo;     // in place of the muzzle flash
    static inline engine::PerRun<NamesBySkin> SkinAttachmentInfo;  // charms, joined by "|"
    static bool Lists(const SkinLists& table, const std::string& picName, int skin) {
        const auto* skins = table.Find(picName);
        return skins && IsOneOf(skin, *skins);
    }
    static std::string OfSkin(const NamesBySkin& table, const std::string& picName, int skin) {
        const auto* names = table.Find(picName);
        return names && skin >= 0 && skin < std::ssize(*names) ? (*names)[skin] : "";
    }
    // The bundles that these effects come in, by the effect's name.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::string>> skinEffectDataInfo;

    static void LoadSomethingPrerequisites();
    static void DoLoadAffectResourceConfig(const std::string& rawJson);  // replaces the tables that it has
    // Puts the tables of this bundle in the place of all that are here; without any it changes nothing.
    static void LoadConfigResourceAffects(const engine::ContentBundle* bundle);
    static void LoadCDNGuns();  // fetches ahead the guns that the first bundle lists

    // Servers in place of the usual ones, in live builds. No event names any yet.
    static inline engine::PerRun<std::string> dynamicAppsflyerUrl, dynamicAppsflyerPort,
        dynamicLogicServerUrl, dynamicLogicServerPort;

    static constexpr int KILL_BOSS_TOKEN = 20;     // event tokens for a boss
    static constexpr int loginRewardMoney = 3000;  // a day
    static constexpr int PERCENT_PUMPKIN = 0;  // of the enemies that wear an event's hat: no event has one
    static constexpr int MinSSRRewardAvailable = 2;  // rewards that he has before the rarest can come
    static constexpr auto currentMysteryEventLogName = "Mystery";
    static constexpr auto offercampaignEventName = "Crazy Sale!";
    static constexpr int monkeyEventUniversalTicketBuyMoreMaxPack = 1;  // packs of tickets on offer at once
};

}  // namespace Orvale
