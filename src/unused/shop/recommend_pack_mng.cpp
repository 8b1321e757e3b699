/*
 * Finds which offers to show, which guns and boosts their packs hold, and which battle pass packs
 * belong to other passes. An offer travels as a number with a type, and the type decides which
 * config tables the number is looked up in. The offer aimed at the player is chosen on first
 * request and kept in chosenOffer, so that later calls agree with it. GetRecommendPackForCheat
 * lists every offer of a kind without the checks made by the ordinary lists.
 */
#include "unused/shop/recommend_pack_mng.h"

#include <algorithm>
#include <array>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_recommend.h"
#include "config/tables/shop/config_target_user_offer.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "shop/payment_controller.h"

namespace Orvale {

using Mng = RecommendPackMng;
using Type = Mng::TYPE;

namespace {

// Differs from 0, which is a finished choice meaning no offer.
constexpr int kNotChosen = -1;
// The place in this list, and in the next, is the number of the battle pass, so the order matters.
constexpr std::array kPass35Packs{200, 210, 213};
constexpr std::array<std::array<int, 2>, 4> kPassPlusPacks{{{0, 1}, {10, 11}, {13, 14}, {471, 472}}};
engine::PerRun<int> chosenOffer(kNotChosen);

ConfigManager& OfferTables() { return *ConfigManager::instance(); }

bool IsSkipped(int purchaseId) { return IsOneOf(purchaseId, DDefine::s_skipPacksByPurchaseId); }

// By their numbers or, in older tables, by their places.
std::vector<const RecommendPackItemRecord*> ItemsOf(int offer, Type type, bool forGuns) {
    // Both pointers stay null for the other types, and for guns in starter offer 0. The loop below
    // then doesn't run and the result is empty.
    ConfigManager& tables = OfferTables();
    const ConfigRecommendPack* packs = nullptr;
    const ConfigRecommendPackItem* items = nullptr;
    if (type == Type::STARTER && (offer != 0 || !forGuns))
        packs = tables.configRecommendPack_Starter(), items = tables.configRecommendPackItem_Starter();
    if (type == Type::PERMANENT)
        packs = tables.configRecommendPack_Permanent(), items = tables.configRecommendPackItem_Permanent();
    if (type == Type::TRIGGER)
        packs = tables.configRecommendPack_Trigger(), items = tables.configRecommendPackItem_Trigger();
    std::vector<const RecommendPackItemRecord*> all;
    for (int place = 0; packs && place < packs->count(); ++place) {
        const RecommendPackRecord& pack = *packs->records[place];
        const bool isPermanent = type == Type::PERMANENT;
        // An offer can own several packs, all those whose promoType matches. The skip list counts
        // only when guns are asked for in permanent packs; boosts are still gathered from skipped
        // ones.
        if (pack.promoType != offer || (isPermanent && forGuns && IsSkipped(pack.purchaseId))) continue;
        // Permanent items are keyed by the pack's own index, the others by its place in the table.
        // Reordering starter or trigger packs would therefore give them other packs' items.
        for (const auto* item : items->GetListItemByPackID(isPermanent ? pack.index : place))
            all.push_back(item);
    }
    return all;
}

std::vector<int> IdsIn(int offer, Type type, bool guns) {
    std::vector<int> ids;
    for (const RecommendPackItemRecord* item : ItemsOf(offer, type, guns))
        if (const int id = guns ? Mng::GetGunIDFromPack(*item) : Mng::GetBoostIDFromPack(*item); id >= 0)
            ids.push_back(id);
    return ids;
}

// Numbers the offers by their own ids, whereas Places below numbers them by position, from 0.
void AddAll(Mng::Packs& packs, const ConfigRecommend& offers, Type type) {
    for (const RecommendRecord* offer : offers) packs.push_back({offer->id, type});
}

Mng::Packs Places(const ConfigRecommend& offers, Type type) {
    Mng::Packs packs;
    for (int place = 0; place < offers.count(); ++place) packs.push_back({place, type});
    return packs;
}

}  // namespace

// ---- On offer

int Mng::CurTargetUserOfferPackId() {
    // Later calls end here, so the offer stays the same even if the player's guns change
    // meanwhile.
    if (*chosenOffer != kNotChosen) return *chosenOffer;
    chosenOffer = OfferTables().configTargetUserOfferTrigger()->GetPackidOffer();
    const auto items = OfferTables().configTargetUserPackItem()->GetListItemByPackID(*chosenOffer);
    // "BestOffer" is no fixed gun: it stands for one that depends on the guns the player owns.
    const bool wantsBestGun = *chosenOffer > 0 && std::ranges::any_of(items, [](const auto* item) {
        return item->type == "GUN" && item->item == "BestOffer";
    });
    // With no gun to fill that slot the whole offer is dropped. The 0 is kept like any other
    // choice, so it isn't tried again.
    if (wantsBestGun && OfferTables().configOfferBaseOnGun()->GetGunOfferBaseOnGunOwned().empty())
        chosenOffer = 0;
    return *chosenOffer;
}

Mng::Packs Mng::GetTargetUserOfferPack() {
    const int offer = CurTargetUserOfferPackId();
    // Gives one entry or none: the offer must be above 0 and also have a record in the table.
    return offer > 0 && OfferTables().configTargetUser()->GetConfigById(offer)
               ? Packs{{offer, TYPE::TARGET_USER_OFFER}}
               : Packs();
}

Mng::Packs Mng::GetPermanentPack() {
    Packs packs;
    for (const RecommendRecord* offer : *OfferTables().configRecommend_Permanent()) {
        const auto* pack = OfferTables().configRecommendPack_Permanent()->GetConfigByIndex(offer->id);
        // Leaves out offers with no pack, the entry for restoring purchases, and packs on the skip
        // list.
        if (pack && pack->purchaseId != PaymentController::RESTORE_PURCHASE_ID &&
            !IsSkipped(pack->purchaseId))
            packs.push_back({offer->id, TYPE::PERMANENT});
    }
    return packs;
}

// ---- What is in the packs

std::vector<int> Mng::GetGunIDFromPack(int offer, TYPE type) { return IdsIn(offer, type, true); }
std::vector<int> Mng::GetBoostIDFromPack(int offer, TYPE type) { return IdsIn(offer, type, false); }

int Mng::GetGunIDFromPack(const RecommendPackItemRecord& item) {
    return item.type == "GUN" ? DSystem::instance()->GetGunID(item.item) : -1;
}

int Mng::GetBoostIDFromPack(const RecommendPackItemRecord& item) {
    // These ids have gaps and start at 0, so a caller must test for -1 and not for zero.
    constexpr std::pair<std::string_view, int> kBoosts[] = {
        {"NOLIMITBULLET", 0}, {"NEVERRELOAD", 1}, {"DOUBLECASH", 4}, {"NEVERREPAIR", 7}};
    for (const auto& [name, id] : kBoosts)
        if (item.type == "BOOST" && item.item == name) return id;
    return -1;
}

int Mng::GetPackIndexWithLowestPrice(const std::vector<RecommendPackRecord>& packs) {
    // Of several packs at the same lowest price the first wins. An empty list also gives 0, so
    // check for that before using it as an index.
    return static_cast<int>(std::ranges::min_element(packs, {}, &RecommendPackRecord::price) - packs.begin());
}

std::string Mng::GetUniqueID(TYPE type, int packId, int packIndex) {
    // Adding 1000 keeps both numbers at four digits up to 8999, so that they can be joined without
    // a separator. Pack 12 with index 3 ends in "+10121003"; unpadded, 1 with 23 and 12 with 3
    // would look the same.
    return engine::Format("{0}+{1}{2}", type, packId + 1000, packIndex + 1000);
}

std::vector<int> Mng::GetInvalidBattlePack35Ids(int battlePass) {
    const int own = battlePass == 3 ? 0 : battlePass;  // the fourth pass shares the first one's
    std::vector<int> ids;
    // Pass 1 gives 200 and 213; passes 0 and 3 both give 210 and 213. A number outside the list
    // excludes nothing, so all three come back.
    for (int i = 0; i < std::ssize(kPass35Packs); ++i)
        if (i != own) ids.push_back(kPass35Packs[i]);
    return ids;
}

std::vector<int> Mng::GetInvalidBattlePackPlusIds(int battlePass) {
    std::vector<int> ids;
    // Here the fourth pass has a pair of its own: pass 3 leaves out 471 and 472 and returns the
    // other six.
    for (int i = 0; i < std::ssize(kPassPlusPacks); ++i)
        if (i != battlePass) ids.insert(ids.end(), kPassPlusPacks[i].begin(), kPassPlusPacks[i].end());
    return ids;
}

// ---- All of a kind

Mng::Packs Mng::GetRecommendPackForCheat(int kind) {
    ConfigManager& tables = OfferTables();
    // Starter offers are listed by place, the kinds below by id. A kind outside 3 to 11 gives an
    // empty list.
    if (kind == 3) return Places(*tables.configRecommend_Starter_FUser(), TYPE::STARTER);
    if (kind == 4) return Places(*tables.configRecommend_Starter_PUser(), TYPE::STARTER);
    Packs packs;
    if (kind == 5) AddAll(packs, *tables.configRecommend_Permanent(), TYPE::PERMANENT);
    if (kind == 6) AddAll(packs, *tables.configTargetUser(), TYPE::TARGET_USER_OFFER);
    if (kind == 7) AddAll(packs, *tables.configRecommend_Challenge(), TYPE::CHALLENGE);
    if (kind == 8) AddAll(packs, *tables.configRecommend_Trigger(), TYPE::TRIGGER);
    if (kind == 9) {
        AddAll(packs, *tables.configRecommend_SpecialOffers00(), TYPE::SPECIALOFFERS00);
        AddAll(packs, *tables.configRecommend_SpecialOffers01(), TYPE::SPECIALOFFERS01);
        AddAll(packs, *tables.configRecommend_SpecialOffers02(), TYPE::SPECIALOFFERS02);
        AddAll(packs, *tables.configRecommend_SpecialOffers03(), TYPE::SPECIALOFFERS03);
        AddAll(packs, *tables.configRecommend_SpecialOffers04(), TYPE::SPECIALOFFERS04);
        AddAll(packs, *tables.configRecommend_SpecialOffers05(), TYPE::SPECIALOFFERS05);
        AddAll(packs, *tables.configRecommend_SpecialOffersFree(), TYPE::SPECIALOFFERSFREE);
        AddAll(packs, *tables.configRecommend_SpecialOffersPaid(), TYPE::SPECIALOFFERSPAID);
    }
    if (kind == 10) AddAll(packs, *tables.configScheduleEvent(), TYPE::SCHEDULEEVENT);
    if (kind == 11) AddAll(packs, *tables.configSegmentOffer(), TYPE::SEGMENT_OFFER);
    return packs;
}

void Mng::OnPurchased(int, int, TYPE, bool) {
    // The arguments don't matter: any purchase marks the resources as changed and saves the game
    // straight away.
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
}

Mng::Packs Mng::GetStarterPackFullForCheat() {
    Packs packs = GetRecommendPackForCheat(3);
    for (const RecommendPackID& pack :
         Places(*OfferTables().configRecommend_Starter_PUser(), TYPE::STARTER_PAYUSER))
        if (pack.packID > 2 && pack.packID != 6) packs.push_back(pack);
    return packs;
}

}  // namespace Orvale
