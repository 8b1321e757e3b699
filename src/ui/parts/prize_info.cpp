#include "ui/parts/prize_info.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/screens/gacha_box_tool_tip.h"
#include "meta/cards/item_card_info.h"
#include "meta/cards/video/video_view.h"
#include "meta/skins/gun_skin_tool_tip.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(SkinVideoButton, OnBtnVideoClick)
DESCRIBE(PrizeInfo, Thing, Detal, Rate, Skin, Box, rates, Icon, Number, Des, btnVideo, OnQuestionClick,
         OnCollapseClick)

// ---- A skin's video

void SkinVideoButton::Init(const std::string& next) {
    skin = next;
    const auto [gun, index] = skin.empty() ? std::pair(std::string(), 0) : GunSkinManager::GunAndSkinOf(skin);
    const auto* const record =
        skin.empty() ? nullptr : ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, index);
    Object().SetActive(record && !record->videoBundle.empty());
    if (record) title = engine::ToUpper(DUtil::GetString(record->nameID));
}

void SkinVideoButton::OnBtnVideoClick() { VideoView::Open(VideoView::MyType::GunSkin, skin, title); }

// ---- Any prize

void PrizeInfo::Show(const Prize& prize) {
    using Kind = Prize::Kind;
    const bool isSkin = prize.kind == Kind::Skin, isBox = prize.kind == Kind::Box;
    Skin->Object().SetActive(isSkin);
    Detal->SetActive(isBox);
    Rate->SetActive(false);
    Thing->SetActive(!isSkin && !isBox);
    btnVideo->Init(isSkin ? prize.item : "");
    if (isSkin) {
        const auto [gun, skin] = GunSkinManager::GunAndSkinOf(prize.item);
        return Skin->Refresh(DSystem::instance()->GetGunID(gun), skin);
    }
    if (isBox) return ShowBox(prize);
    RewardCell::ShowPicture(*Icon, prize);
    Number->SetText("{0:N0}", prize.amount);
    Des->SetText(RewardCell::NameOf(prize));
}

void PrizeInfo::ShowBox(const Prize& prize) {
    Box->Refresh(prize.id);
    const ConfigBoxDetailRecord& row = *ConfigManager::instance()->configBoxDetail()->GetRecordById(prize.id);
    std::vector<std::pair<CardRarity, float>> possible = {{CardRarity::Common, row.commonRate},
                                                          {CardRarity::Uncommon, row.uncommonRate},
                                                          {CardRarity::Rare, row.rareRate},
                                                          {CardRarity::Legendary, row.legendaryRate}};
    std::erase_if(possible, [](const auto& rate) { return rate.second <= 0; });
    rates.Show(possible, [](ItemCardPercent& line, const auto& rate) { line.Init(rate.first, rate.second); });
}

void PrizeInfo::ShowRates(bool areShown) {
    Rate->SetActive(areShown);
    Detal->SetActive(!areShown);
}

}  // namespace Orvale
