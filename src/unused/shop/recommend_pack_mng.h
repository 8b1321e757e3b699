#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

struct RecommendPackRecord;
struct RecommendPackItemRecord;

// The packs that an older store recommended, by the tables of config_recommend.h. Nothing asks for them, and
// few of those tables have a file.
class RecommendPackMng {
public:
    DESCRIBED_NESTED_ENUM(TYPE, int, NONE = -1, OTHER = 0, STARTER = 1, TRIGGER = 2, PERMANENT = 3,
                          EVENT_TOKEN = 4, EVENT_SKIN = 5, SPECIALOFFERS = 6, SPEICAL_CASH = 7,
                          SPECIALOFFERSFORM2 = 8, EVENT_EQUIPMENT = 9, CHALLENGE = 10,
                          EVENT_SKIN_SALEOFF = 11, STARTER_PAYUSER = 12, SPECIALOFFERS00 = 13,
                          SPECIALOFFERS01 = 14, SPECIALOFFERS02 = 15, SPECIALOFFERS03 = 16,
                          SPECIALOFFERS04 = 17, SPECIALOFFERS05 = 18, SPECIALOFFERSFREE = 19,
                          SPECIALOFFERSPAID = 20, MONKEY_EVENT_TOKEN = 21, STATIC_SELLING = 22,
                          PIGGYBANK = 23, SCHEDULEEVENT = 24, DIAMOND = 25, EVENT_BATTLE_PASS = 26,
                          SPECIAL_JOURNEY = 27, ANALYTICS_TRIGGER = 28, TARGET_USER_OFFER = 29,
                          SEGMENT_OFFER = 30, GUN_TRIAL_OFFER = 31, LEGACY_SPIN_OFFER = 32, FREE_OFFER = 33,
                          FIRST_CONVERSION = 34, GOLDPACK = 35, CASHPACK = 36, TECHOFFER = 37, DRONES = 38,
                          DIAMOND_DEALER = 39, FREE_DIAMOND_DEALER_PACK = 40, EVENT_PACK_2 = 41)

    struct RecommendPackID {
        int packID = 0;
        TYPE type = TYPE::NONE;
        bool operator==(const RecommendPackID&) const = default;
    };
    using Packs = std::vector<RecommendPackID>;

    // ---- On offer. One offer fits the player's habits; it is chosen once in a run, and 0 is none.
    static int CurTargetUserOfferPackId();
    static Packs GetTargetUserOfferPack();
    static Packs GetPermanentPack();

    static void OnPurchased(int packID, int packIndex, TYPE type, bool isForSpecialOffer);  // saves

    // ---- What is in the packs of an offer
    static std::vector<int> GetGunIDFromPack(int offer, TYPE type);
    static std::vector<int> GetBoostIDFromPack(int offer, TYPE type);
    static int GetGunIDFromPack(const RecommendPackItemRecord& item);    // -1 for what is no gun
    static int GetBoostIDFromPack(const RecommendPackItemRecord& item);  // the same

    static int GetPackIndexWithLowestPrice(const std::vector<RecommendPackRecord>& packs);
    static std::string GetUniqueID(TYPE type, int packId, int packIndex);  // "STARTER+10051002"
    static std::vector<int> GetInvalidBattlePack35Ids(int battlePass);     // those of the other passes
    static std::vector<int> GetInvalidBattlePackPlusIds(int battlePass);

    // ---- All of a kind, for developers
    static Packs GetRecommendPackForCheat(int kind);
    static Packs GetStarterPackFullForCheat();
};

}  // namespace Orvale
