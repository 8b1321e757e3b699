#include "guns/card_equipment_behavior.h"

#include <array>
#include <map>

#include "guns/gun_controller.h"
#include "meta/cards/battle/card_strikes.h"
#include "meta/cards/battle/player_cards.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/hud/card_system_ingame.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(CardEquipmentBehavior, player, gun)

struct CardEquipmentBehavior::GunCards {
    std::map<CardStat, Held<CardActivity>> cards;
    std::array<Held<CardActivity_PowerFirstBullet>, 2> firstBullets;  // of the right and the left hand
    Held<CardActivity_PowerFirstBullet> fired;                        // the card of the latest shot
    // Keeps the values for clip, damage, critical chance and critical damage while the gun is put away.
    std::array<double, 4> factors{};
};

struct CardEquipmentBehavior::CardsByGun : std::map<int, GunCards> {};  // by gun id

CardEquipmentBehavior::CardEquipmentBehavior() : cardsByGun(std::make_unique<CardsByGun>()) {}
CardEquipmentBehavior::~CardEquipmentBehavior() = default;

CardEquipmentBehavior::GunCards& CardEquipmentBehavior::CardsInHands() const {
    return (*cardsByGun)[gun->gunID];
}

CardActivity* CardEquipmentBehavior::OnGun(CardStat stat) const {
    const auto& cards = CardsInHands().cards;
    const auto held = cards.find(stat);
    return held == cards.end() ? nullptr : held->second.Get();
}

// ---- Changing guns

void CardEquipmentBehavior::InitCardSystemIngame(bool first) {
    if (first) ChargeFirstBullets();
    const auto& [clipSize, damage, critChance, critDamage] = CardsInHands().factors;
    multiplyClipSize = clipSize;
    multiplyDamage = damage;
    multiplyCritChange = critChance;
    addCritDamage = critDamage;
    ShowCards(/*isInHands=*/true);
}

void CardEquipmentBehavior::CacheAndHideCardSystemIngame() { ShowCards(/*isInHands=*/false); }

// Shows the icons of the gun's cards in the HUD, or hides them when the gun is put away.
void CardEquipmentBehavior::ShowCards(bool isInHands) {
    std::vector<CardStat> shown;
    for (const auto& [stat, held] : CardsInHands().cards)
        if (held.Get()) shown.push_back(stat);
    for (const auto& held : CardsInHands().firstBullets) {
        if (!held.Get()) continue;
        held.Get()->ShowCharge(isInHands);  // the glow at the muzzle
        if (!held.Get()->Played) shown.push_back(CardStat::PowerFirstBullet);
    }
    const auto popups = CardSystemIngame::Instance();
    if (!popups) return;
    for (const CardStat stat : shown)
        if (isInHands)
            popups->CacheAddToQueue(gun->gunID, stat);
        else
            popups->CacheAndHideSmallCard(gun->gunID, stat);
}

// ---- Reloading

CardActivity* CardEquipmentBehavior::RollAgain(CardStat stat) {
    if (CardActivity* old = OnGun(stat)) {
        if (const auto popups = CardSystemIngame::Instance()) popups->HideSmallCard(stat, /*immediate=*/true);
        old->End();
    }
    const auto next = CardSystemController::ActiveCard(stat, player.Get(), /*zombie=*/nullptr);
    Held<CardActivity>& held = CardsInHands().cards[stat];
    held = next;
    return held.Get();
}

void CardEquipmentBehavior::ChargeFirstBullets() {
    auto& [right, left] = CardsInHands().firstBullets;
    if (const auto popups = CardSystemIngame::Instance(); popups && right.Get())
        popups->HideSmallCard(CardStat::PowerFirstBullet, /*immediate=*/true);
    for (const auto& held : {right, left})
        if (held.Get()) held.Get()->End();

    // A new card places its glow at the muzzle of the hand that fires next, so this hand is set before. The
    // next shot chooses its hand again.
    const auto charge = [this](bool isRight) {
        gun->isRightGunShooting = isRight;
        return CardSystemController::ActiveCard(CardStat::PowerFirstBullet, player.Get(), /*zombie=*/nullptr)
            .As<CardActivity_PowerFirstBullet>();
    };
    right = charge(true);
    if (!gun->isDoubleGun()) return;
    left = charge(false);
    // `time` is the number of strengthened shots, which is drawn only for the right hand.
    if (right.Get() && left.Get()) left.Get()->time = right.Get()->time;
}

std::optional<int> CardEquipmentBehavior::OnGunReload(int curBullet) {
    using enum CardStat;
    // Three of these cards double a value, so their factor is 2. An awakened card can have a larger factor.
    // The value of the fourth card, `Output0`, is in per cent.
    const auto awakened = [](CardStat stat) { return CardSystemController::ActiveCardAwaken(stat); };
    std::optional<int> bulletChange;
    if (RollAgain(DoubleClipSize)) {
        multiplyClipSize = awakened(DoubleClipSize) + 2;
        bulletChange = engine::ToInt(multiplyClipSize * curBullet);
    }
    if (RollAgain(DoubleDamageInClipSize)) multiplyDamage = awakened(DoubleDamageInClipSize) + 2;
    if (RollAgain(DoubleCritChangeInClipSize)) multiplyCritChange = awakened(DoubleCritChangeInClipSize) + 2;
    if (const CardActivity* card = RollAgain(AddCritDamageInClipSize))
        addCritDamage = card->Output0 * 0.01 * (awakened(AddCritDamageInClipSize) + 1);
    CardsInHands().factors = {multiplyClipSize, multiplyDamage, multiplyCritChange, addCritDamage};

    ChargeBullets();
    // These cards act on enemies near the player, and not on the gun.
    for (const CardStat stat : {PushNearByZombieAway, GravityField, FireWall})
        CardSystemController::ActiveCard(stat, player.Get(), /*zombie=*/nullptr);
    return bulletChange;
}

void CardEquipmentBehavior::ChargeBullets() {
    ChargeFirstBullets();
    RollAgain(CardStat::IceBullet);
}

// ---- Shots

bool CardEquipmentBehavior::BeginPowerFirstBullet() {
    const auto& held = CardsInHands().firstBullets[gun->isRightGunShooting ? 0 : 1];
    if (!held.Get() || held.Get()->Played) return false;  // no such card, or an earlier shot has used it
    CardsInHands().fired = held;
    held.Get()->ExtraCall();  // shows the flash, and counts the shot
    return true;
}

void CardEquipmentBehavior::TriggerPowerFirstBullet(ZombieBase* zombie) {
    auto* card = CardsInHands().fired.Get();
    if (card && card->TriggerPowerFirstBullet(*zombie))
        CardStrikes::Hit(player.Get(), *zombie, CardStrikes::Damage(card->Output0));
}

double CardEquipmentBehavior::TriggerPowerFirstBullet(double damage, HittableObject* target) {
    auto* card = CardsInHands().fired.Get();
    return card && card->TriggerPowerFirstBullet(*target) ? CardStrikes::Damage(card->Output0) : damage;
}

void CardEquipmentBehavior::TriggerIceBullet(ZombieBase* zombie) {
    if (const auto ice = engine::Ref(OnGun(CardStat::IceBullet)).As<CardActivity_IceBullet>())
        ice->TriggerIceBullet(*zombie);
}

// ---- What awakened cards add. ActiveCard starts the card's cooldown, so it is called only for cards that
// are awakened.

double CardEquipmentBehavior::GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::Power);
    if (awakened == 0) return 0;
    return awakened * CardSystemController::ActiveCard(CardStat::Power, gunConfig.GetDamage(skinIndex));
}

int CardEquipmentBehavior::GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::ClipSize);
    if (awakened == 0) return 0;
    const int clipSize = gunConfig.clipSize(skinIndex);
    return engine::ToInt(awakened * CardSystemController::ActiveCard(CardStat::ClipSize, clipSize));
}

// What the card adds to the chance of critical hits ("fatal"), in per cent. The arguments are ignored: it is
// the same for all guns.
float CardEquipmentBehavior::GetFatalPercentIncreasement(UpgradeWeaponRecord&, int) const {
    if (CardSystemController::ActiveCardAwaken(CardStat::CritRate) == 0) return 0;
    return static_cast<float>(CardSystemController::ActiveCard(CardStat::CritRate, /*inputValue=*/1));
}

}  // namespace Orvale
