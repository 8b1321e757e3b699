// Random stories of a player whose clock is wrong now and then: what he bought on a right day is there on
// each right day, for as long as it lasts. Whatever he buys on a wrong date may last as it likes.
#include <gtest/gtest.h>

#include <cstdlib>
#include <numeric>

#include "engine/core/random.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/vip_subscription_controller.h"
#include "tests/shop/at_the_store.h"
#include "ui/dialogs/d_message_box_reward_list.h"

namespace Orvale::test {
namespace {

using engine::TimeSpan;

// Tells random stories in the real game and checks that what was bought on a right day is still
// there on later right days. Each seed makes one Story, which goes through several visits, sets
// the clock right or wrong for each, and buys from kLasting. That table joins a product to a
// function for its end and one that tells whether the player has it. Ends are noted only on right
// days, and Look compares them with the server's time on right days only, because on a wrong one
// that time proves nothing.
constexpr EventID kQuests = EventID::BATTLEPASS_DAILY, kRaids = EventID::BATTLEPASS_RAIDBOSS;

PassSystem& Passes() { return *PassSystem::instance(); }
std::int64_t Now() { return ServerConfigManager::instance()->Now().Ticks(); }
// The days are a template argument so that each length is a plain function without arguments, as
// the table needs.
template <int days>
std::int64_t Days() {
    return Now() + days * TimeSpan::kDay;
}
std::int64_t EndOfQuests() { return Passes().DailyPassData().endTimeInTick; }
std::int64_t EndOfRaids() {  // on a day of rest, of the next season
    const UserRaidPassData& raids = Passes().RaidPassData();
    // If the season ended a day ago, this gives the end 13 days from now.
    return raids.SeasonEnd() + (raids.SeasonEnd() <= Now() ? 14 * TimeSpan::kDay : 0);
}
bool IsRaidAtRest() { return Passes().SeasonOf(kRaids) == 0; }
// A better pass counts as the lesser one too, so Premium still holds after an upgrade to
// Premium_Plus. While raids rest there is no season to hold a pass for, and the raid pass counts
// as there.
template <EventID pass, PassPremiumType type>
bool HasPass() {
    const UserPassData& data = *Passes().GetUserPassData(pass);
    return (pass == kRaids && IsRaidAtRest()) ||
           (Passes().SeasonOf(pass) != 0 && data.passPremium_Type >= engine::Index(type));
}
bool HasNoAds() { return DSystem::instance()->IsSubscriptionAdsOffer(); }
bool IsMember() { return FarmModeManager::Instance()->MembershipRemainTime().has_value(); }

// Both functions are called at the moment of the check and not when the table is made, so they
// answer for the date of that moment.
struct Lasting {
    const char* product;
    std::int64_t (*end)();
    bool (*isThere)();
};
constexpr Lasting kLasting[] = {
    {"promo.dailypass", EndOfQuests, HasPass<kQuests, PassPremiumType::Premium>},
    {"promo.dailypassplus", EndOfQuests, HasPass<kQuests, PassPremiumType::Premium_Plus>},
    {"promo.raidpass", EndOfRaids, HasPass<kRaids, PassPremiumType::Premium>},
    {"promo.raidpassplus", EndOfRaids, HasPass<kRaids, PassPremiumType::Premium_Plus>},
    {"promo.hijack.membership", Days<14>, IsMember},
    {"promo.noads.3d", Days<3>, HasNoAds},
    {"promo.adsfree.7d", Days<7>, HasNoAds},
    {"promo.adsfree.30d", Days<30>, HasNoAds},
    {"subs.7d", Days<7>, VIPSubscriptionController::IsActive},
};

class Story {
public:
    // Chance decides everything in a story from this seed, so a failed story can be told again by
    // its number.
    explicit Story(int seed) : chance(seed) { Arrive(); }

    void Tell() {
        const int visits = chance.Range(3, 7);
        for (int visit = 0; visit < visits && !testing::Test::HasFailure(); ++visit) {
            // The first and the last visit are right, so there is something to lose and a last
            // look at it. Those between are right half the time, since the upper bound of Range is
            // left out.
            const bool isRight = visit == 0 || visit == visits - 1 || chance.Range(0, 2) == 0;
            if (isRight && visit > 0) today += chance.Range(0, 5);
            // A wrong date is counted from today but does not change it, so the next right visit
            // goes on from the true day.
            Visit(isRight ? today : today + WrongBy());
            // Looks before buying anything, as a new purchase could hide that an old one was lost.
            if (isRight) Look();
            for (int purchases = chance.Range(0, isRight ? 4 : 2); purchases > 0; --purchases) Buy(isRight);
        }
    }

private:
    struct Bought {
        const Lasting* thing;
        std::int64_t end;
    };

    // One time in four the clock is wrong by 300 to 2499 days, otherwise by 1 to 59, forwards or
    // backwards. It is never zero.
    int WrongBy() {
        const int days = chance.Range(0, 3) == 0 ? chance.Range(300, 2500) : chance.Range(1, 60);
        return chance.Range(0, 2) == 0 ? -days : days;
    }

    void Visit(int day) {
        trail += engine::Format("\nday {0}: ", day);
        // The clock can only be moved by a difference. If it shows day 3 and day 40 is wanted, it
        // moves by 37, and for day 5 after that by -35.
        const int days = day - std::exchange(shown, day);
        // Half the time the date changes with a restart, otherwise while the game runs, as the two
        // take different ways through the game.
        if (chance.Range(0, 2) == 0) {
            engine::WallClock::Advance(TimeSpan::FromDays(days));
            game.Restart();
            Arrive();
        } else {
            game.Play(engine::Format("call TimeService.PassDays {0}\nwait 3 seconds", days));
        }
        CloseAll();
        game.Play("tap QuestIcon\nwait 1 seconds\nback\nwait 1 seconds");
    }

    void Arrive() {
        game.GoToMap();
        // Now() and the ends of products rest on the server's time, and Deliver needs a store that
        // is ready, so nothing goes on before both are there.
        game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        game.RunUntil(IAPManager::IsInitialized, "the store");
        game.Run(2);
    }

    // Also gives a delivered order the time to be granted, which Buy relies on before it asks for
    // the end. The windows have to be gone before the next taps.
    void CloseAll() {
        game.Run(1.2f);
        DMessageBox::instance()->Hide();
        game.Run(0.5f);
        if (DMessageBoxRewardList::instance()->Object().IsActiveSelf())
            game.Play("wait 0.6 seconds\ntap btnOk\nwait 0.6 seconds");
        while (engine::FindObject("Continue")) game.Play("tap Continue\nwait 1 seconds");  // a gun or a skin
    }

    void Buy(bool isRight) {
        const Lasting& thing = kLasting[chance.Range(0, static_cast<int>(std::size(kLasting)))];
        if (thing.isThere == VIPSubscriptionController::IsActive && thing.isThere())
            return;  // it renews itself
        trail += engine::Format("{0}, ", thing.product);
        TheStore().Deliver(Sku(thing.product));
        CloseAll();
        // A purchase on a wrong date is made all the same, to disturb the others, but nothing is
        // promised for it.
        if (!isRight) return;
        // Purchases of one kind may add up, so the true end can be later than the one noted here.
        // That one is the least he must get.
        bought.push_back({&thing, thing.end()});
        Look();
    }

    // A thing past its end is no longer checked. The last minute is left out too, because the end
    // is read some seconds after the grant and so lies a little late.
    void Look() {
        for (const auto& [thing, end] : bought)
            EXPECT_TRUE(Now() > end - TimeSpan::kMinute || thing->isThere()) << thing->product << trail;
    }

    // Declared before the other members, so the game is there first and goes last.
    RealGame game{"passes", R"({"skip_tutorial": 1, "first_time_unlock_quest_pass": 0,
                                "first_time_unlock_raid_pass": 0, "first_time_unlock_tower_pass": 0})"};
    engine::RandomSource chance;
    std::vector<Bought> bought;
    std::string trail;
    int today = 0, shown = 0;  // days since the beginning, and what the clock says
};

// ORVALE_STORIES=300 tells more of them, and ORVALE_FIRST_STORY=300 others.
int FromOutside(const char* name, int usual) {
    // A variable that is not set gives the usual number, and text that is no number gives 0.
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
}

}  // namespace

class WrongClocks : public testing::TestWithParam<int> {};

TEST_P(WrongClocks, TakeNothingThatWasBoughtOnARightDay) {
    Story story(GetParam());
    story.Tell();
}

// The seeds follow one another: 1 to 6 as a rule, and 300 to 305 if only the first story is set to
// 300.
INSTANTIATE_TEST_SUITE_P(Story, WrongClocks, testing::ValuesIn([] {
                             std::vector<int> seeds(FromOutside("ORVALE_STORIES", 6));
                             std::iota(seeds.begin(), seeds.end(), FromOutside("ORVALE_FIRST_STORY", 1));
                             return seeds;
                         }()));

}  // namespace Orvale::test
