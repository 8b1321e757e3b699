#include "liveops/passes/reward_box.h"

#include "config/tables/liveops/config_raid_pass.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/helpers/numbers.h"
#include "liveops/passes/pass_system.h"
#include "meta/tower/tower_gift.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(RewardBox, imgFrame, imgBG, imgReward, txtRewardDesc)

namespace {

constexpr std::string_view kSkinTurnedGold = "convertgold_";  // he has it from an earlier season
constexpr float kRewardBoxSide = 140, kMoneyIconScale = 0.75f;

}  // namespace

void RewardBox::SetReward(const ConfigRaidPassRecord& tier) {
    constexpr int kPremium = 2;
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    if (tier.Reward2 == "Gold") return SetReward(ItemType::GOLD, tier.Value2);
    if (tier.Reward2 == "Cash")
        return SetReward(ItemType::CASH,
                         DUtil::RoundNumber(engine::ToInt(pass.CashScale * static_cast<float>(tier.Value2))));
    if (tier.Reward2 != "Skin") return;
    const std::string skin = pass.GetCurrentSeasonGunSkin(tier.ID, kPremium);
    if (skin.starts_with(kSkinTurnedGold))
        return SetReward(ItemType::GOLD, engine::ParseInt(skin.substr(kSkinTurnedGold.size())).value_or(0));
    SetReward(ItemType::WEAPON_SKIN, 1, skin.empty() ? tier.ItemId2 : skin);
}

void RewardBox::SetReward(ItemType type, int amount, const std::string& id) {
    GUIManager& gui = *GUIManager::instance();
    const bool isSkin = type == ItemType::WEAPON_SKIN;
    Get<engine::Box>()->SetSize({isSkin ? 2 * kRewardBoxSide : kRewardBoxSide, kRewardBoxSide});
    imgFrame->SetColour(isSkin ? engine::Palette::Gold : engine::Palette::Rim);
    imgBG->SetColour(isSkin ? engine::Palette::PanelTop : engine::Palette::PanelBottom);
    imgReward->Object().SetLocalScale(engine::Vec3::One() * (isSkin ? 1 : kMoneyIconScale));
    if (isSkin) {
        const auto skin = TowerGift::Named(id);
        txtRewardDesc->SetText(skin ? skin->Title() : "");
        return skin ? gui.LoadSpriteGunOrSkin(*imgReward, id) : imgReward->SetActive(false);
    }
    const bool isMoney = type == ItemType::GOLD || type == ItemType::CASH;
    imgReward->SetActive(isMoney);
    if (isMoney)
        imgReward->SetPicture(gui.GetSpriteRGBA(type == ItemType::GOLD ? "Icon_Gold3" : "Icon_Money2"));
    txtRewardDesc->SetText(DUtil::GetStringFormatNum(amount));
}

}  // namespace Orvale
