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

// A product that an event sells for real money. Only `iap` and `price` are still read. The other fields are
// copies of what the events' data contained.
struct EventBundleIAPInfo {
    int index = 0;
    std::string iap;  // the store's name of the product
    float price = 0;  // in US dollars
    std::string rewardType;
    int rewardValue = 0;
};

// Data that came with older events and that other features still read: products, effects of skins, and
// constants. The live events of today don't need this class.
struct EventStatics {
    // The products of three groups of events. No event fills these lists at present.
    static inline engine::PerRun<std::vector<EventBundleIAPInfo>> iapInfos, monkeyEvtIapInfos,
        staticSellingIapInfos;
    // Looks in all three lists. Returns nullptr if none has the product.
    static const EventBundleIAPInfo* GetIAPProduct(std::string_view askIap);

    // ---- Effects of skins. The tables come from eventAffectResource.json, which tools/make_skins.py writes.

    // A table of this type lists, for each gun ("AK47"), the numbers of the skins whose bundles contain their
    // own version of an effect. All other skins have the version that is among the files of the game.
    using SkinLists = engine::OrderedMap<std::string, std::vector<int>>;
    // This table has nothing to do with effects, but lists all skins of each gun. Only a cheat that unlocks
    // all skins needs the table.
    static inline engine::PerRun<SkinLists> MaterialPathInfo;
    static inline engine::PerRun<SkinLists> FlameBulletInfo;   // flames and waves that the gun fires
    static inline engine::PerRun<SkinLists> TrailBulletInfo;   // bullets that follow their target
    static inline engine::PerRun<SkinLists> CubeBulletInfo;    // the material of a cube on the gun
    static inline engine::PerRun<SkinLists> CifiEffectInfo;    // a glow on the gun
    static inline engine::PerRun<SkinLists> RingMaterialInfo;  // rings that appear in the gun SoundBreaker

    // A table of this type lists, for each gun, the names of an effect: one name for each skin. The place in
    // the list is the number of the skin. The name is empty if the skin has no such effect.
    using NamesBySkin = engine::OrderedMap<std::string, std::vector<std::string>>;
    static inline engine::PerRun<NamesBySkin> SoundBreakerLightInfo;  // lightning: "texture;red:green:blue"
    static inline engine::PerRun<NamesBySkin> BodyEffectInfo;         // on the body of the gun
    static inline engine::PerRun<NamesBySkin> BurstEffectInfo;        // replaces the muzzle flash
    static inline engine::PerRun<NamesBySkin> SkinAttachmentInfo;     // charms on the gun, joined by "|"

    // Whether `table` contains the skin with this number. `picName` is the name of the gun.
    static bool Lists(const SkinLists& table, const std::string& picName, int skin) {
        const auto* skins = table.Find(picName);
        return skins && IsOneOf(skin, *skins);
    }
    // The name of the skin's effect; empty if the skin has none.
    static std::string OfSkin(const NamesBySkin& table, const std::string& picName, int skin) {
        const auto* names = table.Find(picName);
        return names && skin >= 0 && skin < std::ssize(*names) ? (*names)[skin] : "";
    }
    // Tells which bundle contains an effect. The key is the name of the effect, and the value is the skin
    // ("AK47_30") to which the bundle belongs.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::string>> skinEffectDataInfo;

    static void LoadSomethingPrerequisites();  // loads the tables above when the game starts
    // Replaces the tables that `rawJson` contains, and leaves the others as they are.
    static void DoLoadAffectResourceConfig(const std::string& rawJson);
    // Replaces all tables by those of this bundle. Changes nothing if the bundle has no tables.
    static void LoadConfigResourceAffects(const engine::ContentBundle* bundle);
    // Downloads some guns before the player needs them. BundleUtil::firstBundle contains the list.
    static void LoadCDNGuns();

    // Addresses of servers that live builds use in place of the usual ones. Nothing sets them at present.
    static inline engine::PerRun<std::string> dynamicAppsflyerUrl, dynamicAppsflyerPort,
        dynamicLogicServerUrl, dynamicLogicServerPort;

    static constexpr int KILL_BOSS_TOKEN = 20;     // the event tokens that a boss drops
    static constexpr int loginRewardMoney = 3000;  // the cash for a daily login during an event
    // How many per cent of the enemies wear the hat of an event. It is 0 because no event has a hat now.
    static constexpr int PERCENT_PUMPKIN = 0;

    // ---- Constants that only events in src/unused/ need
    // How many rewards the player has to win before he can win the rarest ones. Nothing reads this.
    static constexpr int MinSSRRewardAvailable = 2;
    static constexpr auto currentMysteryEventLogName = "Mystery";
    static constexpr auto offercampaignEventName = "Crazy Sale!";
    static constexpr int monkeyEventUniversalTicketBuyMoreMaxPack = 1;  // packs of tickets offered at once
};

}  // namespace Orvale
