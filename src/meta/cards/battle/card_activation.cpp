#include "meta/cards/card_system_controller.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/scene/spawn_pool.h"
#include "engine/text/format.h"
#include "guns/gun_system.h"
#include "meta/cards/hud/card_system_ingame.h"

namespace Orvale {

// This part of CardSystemController decides whether a card acts when the battle asks for it. It gives the
// card's values to the effect, and ends the effect when its time is over. docs/cards.md explains how to add a
// card.

using namespace engine;

namespace {
namespace Rules {

// Where a value of an effect comes from. X, Y and Z are the values of the card at its level. V1 to V4 are the
// values of its awakening. `One` stands for 1, `Most` for the largest number (no limit), and `No`
// for 0. Awakened effects with `One` or `No` have no strength: they are only there or not. First effects use
// only X, Y, Z and No.
enum From { No, X, Y, Z, V1, V2, V3, V4, One, Most };
// With `Chance`, a card acts with a chance of X per cent, and its awakened effect with a chance of V1 per
// cent.
enum When { Never, Always, Chance };

// A value for an effect: one of the card's values, multiplied by `times`.
struct Output {
    constexpr Output(From from = No, float times = 1) : from(from), times(times) {}
    From from;
    float times;
};
constexpr Output Share(From percent) { return {percent, 0.01f}; }  // turns 30 per cent into 0.3

// One effect: when it starts, and the two values that it gets.
struct Form {
    When when = Never;
    Output output0 = No, output1 = No;
    From cooldown = No;  // only for awakened effects; the cooldown of the first effect is in the card's table
};

struct Rule {
    CardStat stat;
    Form plain, awakened;       // the card's first effect, and the second one that it gets when it awakens
    bool addsAwakened = false;  // adds Output0 of the awakened effect to Output0 of the first effect
};

using enum CardStat;
// The columns are the card, its first effect, and its awakened effect. Both effects are a `Form`.
// clang-format off
constexpr Rule kTable[] = {
    {FireRate,                   {Always, Share(X)}, {Chance, Share(V2)}},
    {Power,                      {Always, Share(X)}, {Chance, Share(V2)}},
    {ClipSize,                   {Always, Share(X)}, {Chance, Share(V2)}},
    {CritRate,                   {Always, X},        {Chance, Share(V2)}},
    {CashInMainMission,          {Always, Share(X)}, {Always, Share(V1)}, true},
    {CashInTower,                {Always, Share(X)}, {Always, Share(V1)}, true},
    {CashInBoss,                 {Always, Share(X)}, {Always, Share(V1)}, true},
    {GoldInQuest,                {Always, X},        {Always, V1}},
    {Dodged,                     {Chance},           {Chance, V2, V3, V4}},
    {GravityField,               {Chance, Y, Z},     {Chance, No, No, V2}},
    {BodyShield,                 {Chance},           {Chance, V2, V3, V4}},
    {ShieldUp,                   {Always, X, Y},     {Chance, V2, V3, V4}},
    {HealHP,                     {Always, Y},        {Always, V1, V2}},
    {DoubleClipSize,             {Chance},           {Chance, Share(V2)}},
    {DoubleDamageInClipSize,     {Chance},           {Chance, Share(V2)}},
    {PushNearByZombieAway,       {Chance, Y},        {Never}},
    {StrikeRandomZombie,         {Chance, Y, Z},     {Chance, V2, V3, V4}},
    {PowerFirstBullet,           {Always, X},        {Chance, V2}},
    {ReflectZombie,              {Chance, Y},        {Chance, V2, V3, V4}},
    {ExplosiveHead,              {Chance, Y, Z},     {Chance, One, No, V2}},
    {ElectricShot,               {Chance, Y, Z},     {Chance, Most, No, V2}},
    {DoubleCritChangeInClipSize, {Chance},           {Chance, V2, No, V3}},
    {FireWall,                   {Chance, Y, Z},     {Always, Share(V1), V2}},
    {SlowTime,                   {Chance},           {Never}},
    {IncreaseDamageGun1,         {Always, Share(X)}, {Always, Share(V1)}},
    {IncreaseDamageGun2,         {Always, Share(X)}, {Always, Share(V1)}},
    {IncreaseDamageGun3,         {Always, Share(X)}, {Always, Share(V1)}},
    {IncreaseDamageGun4,         {Always, Share(X)}, {Always, Share(V1)}},
    {AddCritDamageInClipSize,    {Chance, Y},        {Chance, Share(V2)}},
    {Revival,                    {Chance},           {Always, V1, V2}},
    {UltraRocket,                {Chance, Y},        {Chance, V2, No, V3}},
    {IceBullet,                  {Chance, Y, Z},     {Chance, One}},
};
// clang-format on

// `Of` finds a row by its number, so the rows must be in the order of CardStat.
static_assert(std::ranges::all_of(kTable, [](const Rule& rule) {
    return &rule == &kTable[static_cast<int>(rule.stat)];
}));

const Rule& Of(CardStat stat) {
    const auto row = static_cast<std::size_t>(stat);
    if (row >= std::size(kTable)) throw Error(Format("card_activation.cpp has no row for {0}", stat));
    return kTable[row];
}

float ValueOf(Output output, const ConfigCardRecord& card, int level) {
    if (output.from == No) return 0;
    return output.times * (output.from == X   ? card.GetValueX(level)
                           : output.from == Y ? card.GetValueY(level)
                                              : card.GetValueZ(level));
}

float ValueOf(Output output, const ConfigCardAwakenRecord& row) {
    // From V1 to Most, in the order of the enumeration.
    const float values[] = {row.Value1, row.Value2, row.Value3,
                            row.Value4, 1,          std::numeric_limits<float>::max()};
    return output.from == No ? 0 : output.times * values[output.from - V1];
}

}  // namespace Rules

// The pool stays when the scene of a battle is unloaded.
SpawnPool& CardPool() {
    SpawnPool& pool = SpawnPool::Named("CardSystem");
    pool.Object().Persist();
    return pool;
}

// Null for a card that has not awakened yet.
const ConfigCardAwakenRecord* AwakeningOf(const CardSystemController::OwnedCard& card) {
    return ConfigManager::instance()->ConfigCardAwaken()->GetCurrentConfigByCardIDAndLevel(card.record->ID,
                                                                                           card.info.Level);
}

bool HasLive(const CardSystemController::Family& family, CardStat stat) {
    return std::ranges::any_of(family.live,
                               [&](const Ref<CardEffect>& live) { return live->MyCardStat == stat; });
}

}  // namespace

// ---- Starting

// The player's card with this stat. Empty if he doesn't own it, or while the feature is locked.
std::optional<CardSystemController::OwnedCard> CardSystemController::Owned(CardStat stat) {
    if (!IsOpen()) return std::nullopt;
    const CardCollection& cards = Instance()->DicActiveCard();
    if (cards.empty()) return std::nullopt;
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
        if (const CardInfo* info = card->CardStat == stat ? cards.Find(card->ID) : nullptr)
            return OwnedCard{card, *info};
    return std::nullopt;
}

bool CardSystemController::ContainCard(CardStat stat) { return Owned(stat).has_value(); }
bool CardSystemController::GetCardActivated(CardStat stat) {
    return Instance() && HasLive(Instance()->plain, stat);
}

bool CardSystemController::Rolls(float percent) const {
    return Random::Range(0.0f, 100.0f) <= (IsCheat ? CheatPercent : percent);
}

Ref<CardActivity> CardSystemController::ActiveCard(CardStat stat, PlayerController* player,
                                                   ZombieBase* zombie) {
    const auto card = Owned(stat);
    if (!card) return {};
    CardSystemController& self = *Instance();
    if (Rules::Of(stat).plain.when == Rules::Chance) {
        float& lockTime = self.plain.lockTime[stat];
        if (lockTime > 0 || !self.Rolls(card->record->GetValueX(card->info.Level))) return {};
        lockTime = card->record->Cooldown;
    }
    return self.Start(*card->record, card->info.Level, player, zombie);
}

Ref<CardActivity> CardSystemController::ActiveCardImmediate(CardStat stat, PlayerController* player,
                                                            ZombieBase* zombie) {
    const ConfigCardRecord* card =
        IsOpen() ? ConfigManager::instance()->ConfigCard()->GetCardByStat(stat) : nullptr;
    if (!card) return nullptr;
    // A card that the player doesn't own has level 0. It acts as if it had level 1.
    const int level = std::max(Instance()->GetCardInfoByID(card->ID).Level, 1);
    return Instance()->Start(*card, level, player, zombie);
}

double CardSystemController::ActiveCard(CardStat stat, double inputValue) {
    const auto activity = ActiveCard(stat, /*player=*/nullptr, /*zombie=*/nullptr);
    return activity ? activity->Output0 * inputValue : 0;
}

Ref<CardActivity> CardSystemController::Start(const ConfigCardRecord& card, int level,
                                              PlayerController* player, ZombieBase* zombie) {
    const auto activity = Spawn(plain, card.CardStat).As<CardActivity>();
    if (!activity) return {};
    const Rules::Rule& rule = Rules::Of(card.CardStat);
    activity->Output0 = ValueOf(rule.plain.output0, card, level);
    activity->Output1 = ValueOf(rule.plain.output1, card, level);
    if (rule.addsAwakened) activity->Output0 += static_cast<float>(ActiveCardAwaken(card.CardStat));
    Begin(plain, *activity, player, zombie);
    return activity;
}

Ref<CardAwakenActivity> CardSystemController::ActiveCardAwaken(CardStat stat, PlayerController* player,
                                                               ZombieBase* zombie) {
    const auto card = Owned(stat);
    const ConfigCardAwakenRecord* row = card ? AwakeningOf(*card) : nullptr;
    if (!row) return {};
    CardSystemController& self = *Instance();
    const Rules::Form& form = Rules::Of(stat).awakened;
    float& lockTime = self.awakened.lockTime[stat];
    if (form.when == Rules::Never || lockTime > 0) return {};
    if (form.when == Rules::Chance && !self.Rolls(row->Value1)) return {};

    const auto activity = self.Spawn(self.awakened, stat).As<CardAwakenActivity>();
    if (!activity) return {};
    lockTime = ValueOf(form.cooldown, *row);
    activity->Output0 = ValueOf(form.output0, *row);
    activity->Output1 = ValueOf(form.output1, *row);
    self.Begin(self.awakened, *activity, player, zombie);
    return activity;
}

double CardSystemController::ActiveCardAwaken(CardStat stat) {
    const auto activity = ActiveCardAwaken(stat, /*player=*/nullptr, /*zombie=*/nullptr);
    return activity ? activity->Output0 : 0;
}

// The damage of cards grows with the player's power. The tables give it in per cent of this power, and
// `DamageMultiply` adapts all cards together.
double CardSystemController::GetDamageMultiply() {
    const auto asset = Instance()->plain.templates.As<CardActivityScriptableObject>();
    return asset ? GunSystem::instance()->GetFirePower() * 0.01 * asset->DamageMultiply : 0;
}

Ref<CardEffect> CardSystemController::Spawn(Family& family, CardStat stat) {
    if (!family.templates) return {};
    if (const TemplateRef original = family.templates->Of(stat))
        return CardPool().Spawn(original)->Get<CardEffect>();
    const bool isFirstTime = family.missed.insert(stat).second;
    if (isFirstTime) log::Error(Format("{0} has no template for {1}", family.templates->Path(), stat));
    return {};
}

void CardSystemController::Begin(Family& family, CardEffect& effect, PlayerController* player,
                                 ZombieBase* zombie) {
    family.live.push_back(effect);
    effect.Begin(player, zombie);
    // An effect that finds no enemy ends at once. Its icon on the HUD would never disappear again.
    if (effect.IsEnded()) return;
    // With `isReplace`, one icon would stand for both effects of the card.
    if (const auto popups = CardSystemIngame::Instance())
        popups->AddToQueue(effect.MyCardStat, /*isAwaken=*/&family == &awakened, /*isReplace=*/false);
}

// ---- Lasting and ending

void CardSystemController::Advance(Family& family, float seconds) {
    // An effect can start other effects. They are appended to the list, so this loop, which runs backwards,
    // reaches them only in the next frame. An effect can also end all others, and then the list is suddenly
    // shorter.
    for (std::size_t i = family.live.size(); i-- > 0;) {
        if (i >= family.live.size()) continue;
        CardEffect& effect = *family.live[i];
        const bool hasRun = Contain(&effect, [&] { effect.Advance(seconds); });  // false after an error
        if (!hasRun || effect.CurTimeLive <= 0) Retire(family, effect);
    }
    for (auto& [stat, lockTime] : family.lockTime) lockTime = std::max(lockTime - seconds, 0.0f);
}

void CardSystemController::Retire(Family& family, CardEffect& effect) {
    // Some cards last until the gun's next reload. Then the gun ends the effect and hides the icon by itself.
    // By now the gun may show the icon of a new effect, which has to stay.
    const bool endsByItself = !effect.IsEnded();
    std::erase(family.live, &effect);
    Contain(&effect, [&] { effect.End(); });
    CardPool().GiveBack(effect.Object());
    const auto popups = CardSystemIngame::Instance();
    if (!popups) return;
    const bool endsOnGun = endsByItself && popups->IsCardOnGun(effect.MyCardStat);
    if (endsOnGun || !HasLive(family, effect.MyCardStat))
        popups->HideSmallCard(effect.MyCardStat, /*isAwaken=*/&family == &awakened, /*immediate=*/false);
}

void CardSystemController::DespawnAll() {
    while (!plain.live.empty() || !awakened.live.empty()) {  // the end of an effect can start another one
        Family& family = plain.live.empty() ? awakened : plain;
        Retire(family, *family.live.back());
    }
    // This ends the cooldowns of awakened effects. The cooldowns of first effects go on after the battle.
    awakened.lockTime = {};
    if (const auto popups = CardSystemIngame::Instance()) popups->Clear();
}

// Takes as many copies out of the pool as the cards need, and then gives all of them back. So the pool has
// made them before the battle begins.
void CardSystemController::PoolObjectInBattle() {
    if (!Unlocked) return;
    std::vector<Ref<SceneObject>> copies;
    const auto fill = [&](const Family& family, CardStat stat) {
        const TemplateRef original = family.templates ? family.templates->Of(stat) : nullptr;
        for (int i = 0; original && i < original->Content().Get<CardEffect>()->PooledCount; ++i)
            copies.push_back(CardPool().Spawn(original));
    };
    for (const OwnedCard& card : OwnedCards()) {
        fill(plain, card.record->CardStat);
        if (AwakeningOf(card)) fill(awakened, card.record->CardStat);
    }
    for (const auto& copy : copies) CardPool().GiveBack(*copy);
}

}  // namespace Orvale
