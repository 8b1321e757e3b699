#include "meta/boxes/owed_prizes.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/newer_records.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "guns/gun_skin_manager.h"
#include "liveops/exchange_spin/elo_exchange_spin_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/power/update_power_view.h"
#include "terms/effect_id.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Prize, kind, id, amount, location, item, reason)

namespace {

// What only a newer version of the game can hand over stays stored until that one is back.
constexpr StoredJson<std::vector<Value>> kOwedPrizes{{"owed_prizes"}};

std::optional<Prize> Known(const Value& stored) {
    try {
        const NewerRecords skipUnknown;
        Prize prize;
        engine::detail::Read(prize, stored, nullptr);
        return prize;
    } catch (const Error&) {
        return std::nullopt;
    }
}

std::vector<Prize> AllKnown(Space space) {
    std::vector<Prize> prizes;
    for (const Value& stored : kOwedPrizes.Get(space))
        if (const auto prize = Known(stored)) prizes.push_back(*prize);
    return prizes;
}

bool IsMapAlone() {
    return GUIManager::instance()->IsCurrentView<Screen_WorldMapView>() &&
           GuiManager::instance()->CheckOnWorldMap() && !GUIManager::HasPopup() &&
           !QZ2TutorialController::IsRunning() &&
           !DMessageBoxRewardList::instance()->Object().IsActiveSelf();  // it gives what it shows
}

// Guns, skins, cards and boxes are heard on the screens that show them. Several prizes at once are one sound.
void PlaySoundOf(Prize::Kind kind) {
    using enum Prize::Kind;
    static PerRun<std::int64_t> lastFrame{-1};
    if (IsOneOf(kind, {Nothing, Gun, Skin, Cards, Box, PackBox})) return;
    if (std::exchange(*lastFrame, Time::Frame()) == Time::Frame()) return;
    SoundManager::instance()->PlayAudio2D(IsOneOf(kind, {Cash, Gold, Coin}) ? EffectID::N_Plus_Cash
                                                                            : EffectID::GiftReiceve);
}

}  // namespace

void OwedPrizes::Add(const Prize& prize) {
    if (prize.kind == Prize::Kind::Nothing) return;
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpeningBoxes({prize.id});
    std::vector<Value> prizes = kOwedPrizes.Get();
    prizes.push_back(engine::detail::Write(prize));
    kOwedPrizes.Set(prizes);
}

std::vector<Prize> OwedPrizes::All() {
    std::vector<Prize> prizes = AllKnown(Space::Current);
    for (const int box : ComboCardBoxSystem::OpeningBoxes())
        prizes.push_back(
            {.kind = Prize::Kind::PackBox, .id = box, .location = BoxEarnLocation::COMBOCARDBOX});
    return prizes;
}

bool OwedPrizes::Strike(const Prize& prize) {
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpenedBox(prize.id);
    std::vector<Value> prizes = kOwedPrizes.Get();
    const auto owed = std::ranges::find(prizes, prize, Known);
    if (owed == prizes.end()) return false;
    prizes.erase(owed);
    kOwedPrizes.Set(prizes);
    return true;
}

void OwedPrizes::KeepFromEvent() {
    using enum Prize::Kind;
    std::vector<Value> kept = kOwedPrizes.Get(Space::Normal), ofEvent;
    for (const Prize& prize : AllKnown(Space::Event))
        (IsOneOf(prize.kind, {Gold, Skin, HijackTicket, RaidBossTicket, LuckySpinnerTicket}) ? kept : ofEvent)
            .push_back(engine::detail::Write(prize));
    kOwedPrizes.Set(kept, Space::Normal);
    kOwedPrizes.Set(ofEvent, Space::Event);
}

BoxItemData OwedPrizes::BoxOf(const Prize& prize) {
    const auto scale = [&] {
        return ConfigManager::instance()->configRewardScaleRaidboss()->GetRaidBossRewardScaleRewardById(
            prize.id);
    };
    BoxItemData box =
        prize.kind == Prize::Kind::Cards
            ? BoxGachaManager::GenerateCardReward(CardRarity{prize.id}, prize.amount, prize.location)
        : prize.location == BoxEarnLocation::RAIDBOSS
            ? BoxGachaManager::RaidBossBox(prize.amount, scale())
            : BoxGachaManager::GenerateNewBoxData(prize.id, 0, prize.location, 0);
    if (prize.kind == Prize::Kind::Box && prize.location != BoxEarnLocation::RAIDBOSS && prize.amount > 1) {
        box.MultipleBox(prize.amount);
        box.totalCard = prize.amount * BoxGachaManager::CalculateTotalCard(prize.id, 0);
        for (auto& share : box.shares) share.guarantee *= prize.amount;
    }
    box.isPaid = true;
    return box;
}

bool OwedPrizes::HandOver(const Prize& prize, Vec3 from) {
    return Trade{.allowed = [&] { return Strike(prize); }}.Make([&] { Give(prize, from); });
}

void OwedPrizes::HandOver(const std::vector<Prize>& prizes, Vec3 from) {
    bool hasOpened = false;
    for (const Prize& prize : prizes) {
        const bool opens = prize.kind == Prize::Kind::Cards || prize.kind == Prize::Kind::Box;
        if (!opens || !std::exchange(hasOpened, true)) HandOver(prize, from);
    }
}

void OwedPrizes::Give(const Prize& prize, const std::optional<Vec3>& from) {
    constexpr float kTicketSeconds = 2;
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    PlaySoundOf(prize.kind);
    switch (prize.kind) {
        case Prize::Kind::Nothing:
            return;
        case Prize::Kind::Cash:
            game.AddGameMoney(prize.amount, prize.reason, false, {}, prize.item);
            if (from) notices.AddCash(prize.amount, *from, true);
            return;
        case Prize::Kind::Gold:
            game.AddPayMoney(prize.amount, prize.reason, false, prize.item);
            if (from) notices.AddGold(prize.amount, *from, true);
            return;
        case Prize::Kind::Skin:
            Static_UpdatePowerView::CacheOldPower();
            if (const auto [gun, skin] = GunSkinManager::GunAndSkinOf(prize.item);
                !game.isOwnedGunSkin(gun, skin))
                game.UnlockGunSkinOnly(gun, skin, false);
            notices.AddWeaponSkin(prize.item);
            return notices.ShowReward();
        case Prize::Kind::Gun:
            Static_UpdatePowerView::CacheOldPower();
            game.UnlockGunByEvent(prize.item, 0);
            notices.AddWeapon(prize.item);
            return notices.ShowReward();
        case Prize::Kind::HijackTicket:
            return game.AddHijackTicket(prize.amount, false, prize.reason, kTicketSeconds);
        case Prize::Kind::RaidBossTicket:
            return game.AddRaidBossTicket(prize.amount, false, prize.reason, kTicketSeconds);
        case Prize::Kind::LuckySpinnerTicket:
            return game.AddLuckySpinnerTicket(prize.amount, false, prize.reason);
        case Prize::Kind::WheelTicket:
            return game.AddWheelTicket(prize.amount, false, prize.reason);
        case Prize::Kind::Coin:
            return game.AddESTCoin(prize.amount, false, prize.reason);
        case Prize::Kind::Crystal:
            return ELOExchangeSpinController::AddCrystal(prize.item, prize.amount);
        case Prize::Kind::Cards:
        case Prize::Kind::Box:
        case Prize::Kind::PackBox:
            return BoxGachaManager::OpenAtOnce(BoxOf(prize));
    }
}

bool OwedPrizes::IsShowing() {
    const RewardReceivedManager& notices = *RewardReceivedManager::instance();
    return notices.IsShowing || !notices.WeaponIds.empty() || !notices.WeaponSkinIds.empty() ||
           GUIManager::HasPopup();
}

void OwedPrizes::HandOverOnMap() {
    const std::vector<Prize> prizes = All();
    if (!prizes.empty() && IsMapAlone()) HandOver(prizes.front(), Vec3(Screen::Size() / 2));
}

}  // namespace Orvale
