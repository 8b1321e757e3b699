/*
 * Shows a reward dialog with 7 PayMoney and skin 1 of the AK47, and taps btnOk to see whether the
 * player then owns the skin.
 */
#include "game/d_system.h"
#include "tests/claims/claims.h"
#include "ui/dialogs/d_message_box_reward_list.h"

namespace Orvale::test {
namespace {

std::vector<Claim> GiftListClaims() {
    const auto show = [] {
        DMessageBoxRewardList::instance()->Show(
            "Gift", "", {{GiftRewardType::PayMoney, 7, 0, ""}, {GiftRewardType::GunSkin, 1, 1, "AK47"}});
    };
    // Reports the skin alone; the PayMoney does not appear in this text.
    const auto skin = [] {
        return std::string(DSystem::instance()->isOwnedGunSkin("AK47", 1) ? "skin" : "no skin");
    };
    return {{.name = "GoldAndSkin",
             .open = show,
             .reach = "wait 1 seconds",
             .button = "btnOk",
             .holdings = skin}};
}

CLAIMS(GiftList, GiftListClaims());

}  // namespace
}  // namespace Orvale::test
