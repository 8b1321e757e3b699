#include "liveops/passes/reward_box.h"

#include "config/tables/liveops/config_raid_pass.h"
#include "engine/ui/palette.h"
#include "game/helpers/numbers.h"
#include "liveops/passes/pass_reward.h"
#include "meta/boxes/owed_prizes.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(RewardBox, imgFrame, imgBG, imgReward, txtRewardDesc)

namespace {
constexpr float kRewardBoxSide = 140;  // pixels of the layout
}

void RewardBox::SetReward(const ConfigRaidPassRecord& tier) {
    SetReward(PassReward::At(EventID::BATTLEPASS_DAILY, tier.level, PassReward::kPaid).Gives());
}

void RewardBox::SetReward(const Prize& prize) {
    const bool isSkin = prize.kind == Prize::Kind::Skin;
    Get<engine::Box>()->SetSize({isSkin ? 2 * kRewardBoxSide : kRewardBoxSide, kRewardBoxSide});
    imgFrame->SetColour(isSkin ? engine::Palette::Gold : engine::Palette::Rim);
    imgBG->SetColour(isSkin ? engine::Palette::PanelTop : engine::Palette::PanelBottom);
    RewardCell::ShowPicture(*imgReward, prize);
    txtRewardDesc->SetText(isSkin ? RewardCell::NameOf(prize) : DUtil::GetStringFormatNum(prize.amount));
}

}  // namespace Orvale
