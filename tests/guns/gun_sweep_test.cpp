// Every row of the skin table, the guns' own looks included, is taken into a real battle.
#include <gmock/gmock.h>

#include "battle/battle_statistics.h"
#include "battle/fast_collider.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/is_one_of.h"
#include "engine/render/solids.h"
#include "engine/text/text.h"
#include "game/events/zombie_events.h"
#include "guns/gun_buffs.h"
#include "guns/gun_loader.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/guns/shop/gun_bars.h"
#include "terms/quest_type.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/arena.h"
#include "tests/support/quests.h"
#include "tests/support/todays_part.h"

namespace {

using namespace Orvale;
using engine::Time, test::GunBattle, test::GunLook;

constexpr double kFrame = 1.0 / 60;

class GunSweep : public testing::TestWithParam<GunLook> {
protected:
    GunBattle game{"mission11"};  // where cards are open
    const GunLook look = GetParam();
    ConfigManager& tables = *ConfigManager::instance();
    const ItemConfig& item = *tables.configItem()->GetConfigByName(look.gun);

    void ExpectItsLook() const {
        const GunLoader& loader = *game.Gun().gunLoader;
        for (const auto* clips : {&loader.handAnim, &loader.gunAnim})
            for (const auto& [which, data] : *clips) EXPECT_TRUE(data.clip) << engine::ToText(which);

        const auto solids = game.Gun().gunModelChild->GetBelow<engine::Solids>();
        ASSERT_TRUE(solids && solids->SharedMaterial());
        const engine::Material& material = *solids->SharedMaterial();
        const auto isRecoloured = [&](const auto& named) {
            return material.Replacing(named.name) != nullptr;
        };
        EXPECT_EQ(std::ranges::any_of(solids->Shown()->Colours(), isRecoloured), look.skin > 0);
        if (look.skin > 0) EXPECT_THAT(material.Path(), testing::StartsWith("bundles/" + look.Name() + "/"));
    }

    // The beam gets hot, and the clips of these others end in ways of their own.
    bool HasOwnRhythm() const {
        return IsOneOf(GUNID{item.idItem},
                       {GUNID::BrokenThor, GUNID::Vulcan, GUNID::Bee, GUNID::Pinwheel, GUNID::StaticBow});
    }

    // Holds the trigger until the clip is empty, and then until it is full.
    void ExpectItsPace(const GunBars& bars) {
        game.AimAtTheSky();
        const int clip = game.Bullets();
        game.PullTrigger(true);
        game.RunUntil([&] { return game.Bullets() < clip; }, "the first shot", 5);
        const double firstShot = Time::Now();
        bool isBuffed = false;  // by the look's own skill
        const auto isEmpty = [&] {
            isBuffed |= GunBuffs::Interval(game.Gun()) != 1;
            return game.Bullets() == 0;
        };
        game.RunUntil(isEmpty, "the last shot");
        const double lastShot = Time::Now();
        game.PullTrigger(false);
        if (!isBuffed)
            EXPECT_NEAR((lastShot - firstShot) / (clip - 1), 60 / bars.shotsPerMinute.Total(),
                        0.0006 + kFrame / (clip - 1));

        game.RunUntil([&] { return game.Bullets() > 0; }, "the reload", 10);
        EXPECT_NEAR(Time::Now() - lastShot, bars.reloadSeconds.Total(), 3 * kFrame);
        EXPECT_EQ(game.Bullets(), clip);
    }

    void ExpectItHurts() {
        const auto enemy = game.LineUp(1).front();
        const double health = enemy->CurTotalHP();
        game.Run(0.5f);  // some guns seek their target first
        game.PullTrigger(true);
        game.RunUntil([&] { return health - enemy->CurTotalHP() >= std::floor(game.Gun().damage); }, "a hit",
                      3);
        game.PullTrigger(false);
        game.Run(0.6f);
        game.WaitUntilReady();
    }

    // In the middle of a reload, which is given up.
    void ExpectItChanges() {
        const int left = game.Bullets();
        game.Hud().ReloadBtnOnClick();
        game.Run(0.3f);
        for (const bool isBack : {false, true}) {
            game.Hud().BtnChangeGunOnClick();
            game.RunUntil([&] { return (game.Gun().gunID == item.idItem) == isBack; }, "the change", 2);
            game.WaitUntilReady();
            EXPECT_GT(game.Bullets(), 0);
        }
        EXPECT_EQ(game.Bullets(), left);
        ExpectItsLook();
    }
};

// Each gun helps all others; cards and boosters do it, too.
void OwnWhatHelps() {
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) GunBattle::Equip(0, gun->picName);
    CardSystemController& cards = *CardSystemController::Instance();
    for (const auto stat :
         {CardStat::FireRate, CardStat::Power, CardStat::ClipSize, CardStat::IncreaseDamageGun1,
          CardStat::IncreaseDamageGun2, CardStat::IncreaseDamageGun3, CardStat::IncreaseDamageGun4})
        cards.GetNewCard(ConfigManager::instance()->ConfigCard()->GetCardByStat(stat)->ID, 1);
    for (const auto kind : {BoosterType::Damage, BoosterType::Ammo})
        BoosterManager::Claim(kind, BoosterManager::Payment::Free);
    EXPECT_GT(CardSystemController::ActiveCard(CardStat::Power, 1.0), 0);
    EXPECT_GT(BoosterManager::ActiveValue(BoosterType::Ammo), 0);
}

TEST_P(GunSweep, DoesWhatTheShopPromises) {
    OwnWhatHelps();
    game.Equip(0, look.gun, look.skin);
    game.Equip(1, look.gun == "AK47" ? "Blaster" : "AK47");
    const GunBars bars = GunBars::Of(item, tables.configItemSkin()->GetSkinRecord(look.gun, look.skin));
    game.Begin();

    ASSERT_EQ(game.Gun().gunID, item.idItem);
    ExpectItsLook();
    EXPECT_NEAR(game.Gun().damage * game.Gun().DamageRate, bars.damage.Total(), bars.damage.Total() * 1e-5);
    EXPECT_EQ(game.Bullets(), bars.clip.Total());
    if (!game.Gun().isDoubleGun() && !HasOwnRhythm()) ExpectItsPace(bars);
    if (look.skin > 0) return;
    ExpectItHurts();
    ExpectItChanges();
}

INSTANTIATE_TEST_SUITE_P(Shipped, GunSweep, testing::ValuesIn(test::TodaysPart(test::ShippedLooks())),
                         [](const auto& info) { return info.param.Name(); });

// ---- Head shots

struct ShownHeads {
    void OnHit(const ZombieBehitEvent& hit) {
        shown += hit.fromGun && IsOneOf(hit.damageType, {DamageType::Headshot, DamageType::CritHeadshot});
    }
    int shown = 0;
};

class EveryGun : public testing::TestWithParam<std::string> {};

TEST_P(EveryGun, CountsTheHeadShotsThatItShows) {
    test::Arena game({1}, GetParam());
    test::QuestsOfToday() = {
        {.questType = DailyQuestType::Headshot, .counterObjective = 10'000, .rewardMoney = 1}};
    const auto enemy = game.Stand(8);
    ShownHeads heads;
    DSystem::Events().AddEventHandler<&ShownHeads::OnHit>(&heads);
    game.Run(3.5f);
    game.AimAt(enemy->GetPart(ZombiePart::Head)->fastCollider->GetWorldCenter());
    game.PullTrigger(true);
    game.Run(4);
    game.PullTrigger(false);
    game.Run(1);
    DSystem::Events().RemoveEventHandler<&ShownHeads::OnHit>(&heads);
    const bool isToldAsPlainHit = game.Gun().Is(GUNID::Blaster) || game.Gun().Is(GUNID::MGL);
    EXPECT_EQ(test::QuestsOfToday()[0].curCounter,
              isToldAsPlainHit ? *BattleStatistics::hitBulletCount : heads.shown);
}

// Only his eyes can be hurt.
struct HitsOnRipper {
    void OnHit(const ZombieBehitEvent& hit) {
        inVain += std::exchange(health, hit.zombie->CurTotalHP()) == hit.zombie->CurTotalHP();
    }
    double health = 0;
    int inVain = 0;
};

TEST_P(EveryGun, SetsOffNoSkillWhereItHurtsNobody) {
    constexpr int kRipper = 342;
    test::Arena game({kRipper}, GetParam());
    const auto boss = game.Enter(kRipper, 10);
    game.RunUntil([&] { return !boss->isImmune(); }, "the fight", 20);
    HitsOnRipper hits{.health = boss->CurTotalHP()};
    DSystem::Events().AddEventHandler<&HitsOnRipper::OnHit>(&hits);
    game.AimAt(boss->GetPart(ZombiePart::RightLegUpper)->Position());
    game.PullTrigger(true);
    game.Run(2);
    game.PullTrigger(false);
    game.Run(1);
    DSystem::Events().RemoveEventHandler<&HitsOnRipper::OnHit>(&hits);
    EXPECT_EQ(hits.inVain, 0);
}

INSTANTIATE_TEST_SUITE_P(Shipped, EveryGun, testing::ValuesIn(test::ShippedGuns()),
                         [](const auto& info) { return info.param; });

}  // namespace
