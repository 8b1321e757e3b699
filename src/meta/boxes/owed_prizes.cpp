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

// The list contains plain values instead of `Prize`. So a prize that only a newer version of the game can
// read stays on the list, and the player gets it after the next update.
constexpr StoredJson<std::vector<Value>> kOwedPrizes{{"owed_prizes"}};

// Nothing for a prize of a kind that only a newer version knows.
std::optional<Prize> ReadOwedPrize(const Value& stored) {
    try {
        // While this object lives, Read skips members that only a newer version knows.
        const NewerRecords skipUnknown;
        Prize prize;
        engine::detail::Read(prize, stored, /*finder=*/nullptr);
        return prize;
    } catch (const Error&) {
        return std::nullopt;
    }
}

std::vector<Prize> ReadOwedPrizes(Space space) {
    std::vector<Prize> prizes;
    for (const Value& stored : kOwedPrizes.Get(space))
        if (const auto prize = ReadOwedPrize(stored)) prizes.push_back(*prize);
    return prizes;
}

// Whether the player sees the map, and nothing lies over it. GUIManager manages the screens, and GuiManager
// the older ones. DMessageBoxRewardList is a list of rewards, which hands over its prizes by itself.
bool IsMapAlone() {
    return GUIManager::instance()->IsCurrentView<Screen_WorldMapView>() &&
           GuiManager::instance()->CheckOnWorldMap() && !GUIManager::HasPopup() &&
           !QZ2TutorialController::IsRunning() && !DMessageBoxRewardList::instance()->Object().IsActiveSelf();
}

// Guns, skins, cards and boxes make no sound here, because the screens that show them have their own. Prizes
// that are given in the same frame make only one sound.
void PlaySoundOf(Prize::Kind kind) {
    using enum Prize::Kind;
    static PerRun<std::int64_t> lastFrame{-1};
    if (IsOneOf(kind, {Nothing, Gun, Skin, Cards, Box, PackBox})) return;
    const bool hasPlayedInThisFrame = *lastFrame == Time::Frame();
    *lastFrame = Time::Frame();
    if (hasPlayedInThisFrame) return;
    SoundManager::instance()->PlayAudio2D(IsOneOf(kind, {Cash, Gold, Coin}) ? EffectID::N_Plus_Cash
                                                                            : EffectID::GiftReiceve);
}

}  // namespace

void OwedPrizes::Add(const Prize& prize) {
    if (prize.kind == Prize::Kind::Nothing) return;
    // Boxes of bought packs have a list of their own, to which SetOpeningBoxes adds this one.
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpeningBoxes({prize.id});
    std::vector<Value> prizes = kOwedPrizes.Get();
    prizes.push_back(engine::detail::Write(prize));
    kOwedPrizes.Set(prizes);
}

std::vector<Prize> OwedPrizes::All() {
    std::vector<Prize> prizes = ReadOwedPrizes(Space::Current);
    for (const int box : ComboCardBoxSystem::OpeningBoxes())
        prizes.push_back(
            {.kind = Prize::Kind::PackBox, .id = box, .location = BoxEarnLocation::COMBOCARDBOX});
    return prizes;
}

bool OwedPrizes::Strike(const Prize& prize) {
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpenedBox(prize.id);
    std::vector<Value> prizes = kOwedPrizes.Get();
    const auto owed = std::ranges::find(prizes, prize, ReadOwedPrize);
    if (owed == prizes.end()) return false;
    prizes.erase(owed);
    kOwedPrizes.Set(prizes);
    return true;
}

// The Outbreak event is a second game with its own cash, guns and cards. Gold, skins and most tickets are the
// same in both games, so the normal game hands them over when the event is over.
void OwedPrizes::KeepFromEvent() {
    using enum Prize::Kind;
    std::vector<Value> inNormalGame = kOwedPrizes.Get(Space::Normal), inEvent;
    for (const Value& stored : kOwedPrizes.Get(Space::Event)) {
        const auto prize = ReadOwedPrize(stored);
        const bool isShared =
            prize && IsOneOf(prize->kind, {Gold, Skin, HijackTicket, RaidBossTicket, LuckySpinnerTicket});
        std::vector<Value>& prizes = isShared ? inNormalGame : inEvent;
        prizes.push_back(stored);
    }
    kOwedPrizes.Set(inNormalGame, Space::Normal);
    kOwedPrizes.Set(inEvent, Space::Event);
}

// In the calls below, a `level` of 0 stands for the present level of the player's boxes.
BoxItemData OwedPrizes::BoxOf(const Prize& prize) {
    const auto scale = [&] {  // only called for the box of a raid
        return ConfigManager::instance()->configRewardScaleRaidboss()->GetRaidBossRewardScaleRewardById(
            prize.id);
    };
    BoxItemData box =
        prize.kind == Prize::Kind::Cards
            ? BoxGachaManager::GenerateCardReward(CardRarity{prize.id}, prize.amount, prize.location)
        : prize.location == BoxEarnLocation::RAIDBOSS
            ? BoxGachaManager::RaidBossBox(prize.amount, scale())
            : BoxGachaManager::GenerateNewBoxData(prize.id, /*price=*/0, prize.location, /*level=*/0);
    const bool isSeveralBoxes =
        prize.kind == Prize::Kind::Box && prize.location != BoxEarnLocation::RAIDBOSS && prize.amount > 1;
    if (isSeveralBoxes) {  // the boxes open as one, with as many cards as if the player opened each of them
        box.MultipleBox(prize.amount);  // also sets `totalCard`, which the next line corrects
        box.totalCard = prize.amount * BoxGachaManager::CalculateTotalCard(prize.id, /*level=*/0);
        for (auto& share : box.shares) share.guarantee *= prize.amount;
    }
    // The shop's stock of free boxes stays as it is. A box from there was taken out when it became a prize.
    box.isPaid = true;
    return box;
}

// Strike takes the prize off the list. Only if the prize was there, the player gets it.
bool OwedPrizes::HandOver(const Prize& prize, Vec3 from) {
    return Trade{.allowed = [&] { return Strike(prize); }}.Make([&] { Give(prize, from); });
}

void OwedPrizes::HandOver(const std::vector<Prize>& prizes, Vec3 from) {
    bool hasOpenedBox = false;
    for (const Prize& prize : prizes) {
        // `prizes` never contains a PackBox, because boxes of bought packs are handed over one by one.
        const bool isBox = prize.kind == Prize::Kind::Cards || prize.kind == Prize::Kind::Box;
        if (isBox && hasOpenedBox) continue;  // there is only one popup; HandOverOnMap opens this box later
        hasOpenedBox = hasOpenedBox || isBox;
        HandOver(prize, from);
    }
}

void OwedPrizes::Give(const Prize& prize, const std::optional<Vec3>& from) {
    constexpr float kTicketSeconds = 2;  // how long the number of new tickets floats on the screen
    constexpr bool kShowsAtOnce = true;
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    PlaySoundOf(prize.kind);
    switch (prize.kind) {
        case Prize::Kind::Nothing:
            return;
        case Prize::Kind::Cash:
            // `isMuteLog` is ignored, and `spent` is a callback for negative amounts.
            game.AddGameMoney(prize.amount, prize.reason, /*isMuteLog=*/false, /*spent=*/{}, prize.item);
            if (from) notices.AddCash(prize.amount, *from, kShowsAtOnce);
            return;
        case Prize::Kind::Gold:
            game.AddPayMoney(prize.amount, prize.reason, /*isMuteLog=*/false, prize.item);
            if (from) notices.AddGold(prize.amount, *from, kShowsAtOnce);
            return;
        case Prize::Kind::Skin:
            // The popup with the skin shows how much the power rises.
            Static_UpdatePowerView::CacheOldPower();
            if (const auto [gun, skin] = GunSkinManager::GunAndSkinOf(prize.item);
                !game.isOwnedGunSkin(gun, skin))
                game.UnlockGunSkinOnly(gun, skin, /*autoEquip=*/false);
            notices.AddWeaponSkin(prize.item);
            return notices.ShowReward();
        case Prize::Kind::Gun:
            Static_UpdatePowerView::CacheOldPower();
            game.UnlockGunByEvent(prize.item, /*skin=*/0);  // skin 0 is the gun itself
            notices.AddWeapon(prize.item);
            return notices.ShowReward();
        case Prize::Kind::HijackTicket:
            return game.AddHijackTicket(prize.amount, /*hidesNumber=*/false, prize.reason, kTicketSeconds);
        case Prize::Kind::RaidBossTicket:
            return game.AddRaidBossTicket(prize.amount, /*hidesNumber=*/false, prize.reason, kTicketSeconds);
        case Prize::Kind::LuckySpinnerTicket:
            return game.AddLuckySpinnerTicket(prize.amount, /*hidesNumber=*/false, prize.reason);
        case Prize::Kind::WheelTicket:
            return game.AddWheelTicket(prize.amount, /*hidesNumber=*/false, prize.reason);
        case Prize::Kind::Coin:  // a coin of the Outbreak
            return game.AddESTCoin(prize.amount, /*hidesNumber=*/false, prize.reason);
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
