#include "liveops/passes/screens/purchase_pass_view.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/liveops/config_pass_rule.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/money_button.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PassViewItem, txtName, txtTiers, img_Pass_Icon, lst_Reward_First, lst_Reward_Second, lst_TextBenefit,
         btnBuy)
DESCRIBE(PurchasePassview, txtSeason, pass_Premium, pass_Premium_Plus, beside, OnClickShowRule)

namespace {

constexpr int kStateOfSeasonText = 28824, kPassesTitle = 28809, kLateText = 28825;
constexpr double kLeastShare = 0.25;  // a player who can reach a smaller part of the tiers is warned
constexpr engine::Vec2 kRewardSize{120, 120}, kSkinSize{236, 118};

// Makes a prize from ConfigPassBenefits. `value` is a BoxType for the kind "Box", and a CardRarity for
// "Card". The other kinds don't use it.
Prize BenefitOf(const std::string& kind, const std::string& value) {
    const std::string word = engine::ToLower(kind);
    int id = 0;
    if (word == "card") id = engine::Index(engine::ParseEnum<CardRarity>(value));
    if (word == "box")
        id = ConfigManager::instance()
                 ->ConfigBoxDetail()
                 ->GetRecordByBoxType(engine::ParseEnum<BoxType>(value))
                 ->id;
    return PassReward::Named(kind, /*amount=*/1, std::to_string(id));
}

}  // namespace

// ---- One edition of the pass: Premium or Premium Plus

void PassViewItem::Setup(EventID pass, PassPremiumType type) {
    ConfigManager& tables = *ConfigManager::instance();
    img_Pass_Icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(PassSystem::PictureOf(pass, type)));
    const std::string sku = PassSystem::SkuOf(pass, type);
    if (const auto* pack = tables.configPromotionPacks()->GetConfigBySku(sku)) {
        txtName->SetTextId(engine::ParseInt(pack->title).value_or(0));
        btnBuy->Offer(sku, pack->priceDisplay);
    }
    txtTiers->Object().Parent()->SetActive(type == PassPremiumType::Premium_Plus);
    txtTiers->SetText("+{0}", PassSystem::TiersOfPlus(pass));
    nextSkin = 0;
    const auto benefits = tables.configPassBenefits()->GetConfigByEventId(pass, type);
    ShowRewards(lst_Reward_First, benefits.empty() ? nullptr : benefits[0]);
    ShowRewards(lst_Reward_Second, benefits.size() < 2 ? nullptr : benefits[1]);
    lst_TextBenefit.Show(tables.configPassBenefits()->GetBenefitsByEventId_PassType(pass, type),
                         [](engine::Label& line, const std::string& textId) {
                             line.SetTextId(engine::ParseInt(textId).value_or(0));
                         });
}

// The word "Skin" in the table stands for the season's next skin. Only the quest pass has such skins.
void PassViewItem::ShowRewards(engine::ListOf<engine::Image>& list,
                               const ConfigPassBenefitsRecord* benefits) {
    if (!benefits) return list.Clear();
    const auto kinds = engine::Split(benefits->Reward, ";");
    const auto values = engine::Split(benefits->Value, ";");
    const std::vector<Prize> skins = PassReward::PaidSkinsOf(EventID::BATTLEPASS_DAILY);
    list.Show(kinds, [&](engine::Image& picture, const std::string& kind, int index) {
        const bool isSeasonSkin = kind == "Skin" && nextSkin < skins.size();
        const Prize prize = isSeasonSkin ? skins[nextSkin] : BenefitOf(kind, values.at(index));
        if (isSeasonSkin) ++nextSkin;
        picture.Box().SetSize(prize.kind == Prize::Kind::Skin ? kSkinSize : kRewardSize);
        RewardCell::ShowPicture(picture, prize);
    });
}

// ---- The screen

// If the season ends soon and the player can't reach many tiers any more, he would get more for his money in
// the next season. So the game asks him before it opens the screen.
void PurchasePassview::Open(EventID pass) {
    PassSystem& passes = *PassSystem::instance();
    const auto open = [pass] {
        GUIManager::UIState()->UpdatePurchasePassViewData(pass);  // PreRender reads the pass from there
        OpenIn(pass, Screen_PurchasePassView::DescribedType());
    };
    const bool isSeasonKnown = passes.SeasonOf(pass) != 0 && ServerConfigManager::instance()->HaveServerTime;
    if (!isSeasonKnown || passes.ShareInReach(pass) >= kLeastShare) return open();
    DMessageBox::instance()->Ask(DUtil::GetString(kPassesTitle),
                                 DUtil::ParseString(kLateText, passes.RemainText(pass)), open);
}

void PurchasePassview::PreRender() { Watch(GetState()->purchasePassViewData.eventId); }

void PurchasePassview::Render(UIState*) {
    pass_Premium->Setup(eventId, PassPremiumType::Premium);
    pass_Premium_Plus->Setup(eventId, PassPremiumType::Premium_Plus);
    const int tier = PassSystem::instance()->GetUserPassData(eventId)->passTier;
    const int last = PassSystem::TiersOf(eventId).GetConfigHighestTier()->level;
    // Premium Plus also brings some tiers. It isn't sold to a player who lacks fewer tiers than that.
    const bool isPlusSold = tier + PassSystem::TiersOfPlus(eventId) <= last;
    pass_Premium_Plus->Object().SetActive(isPlusSold);
    for (const auto& filler : beside) filler->SetActive(!isPlusSold);
}

void PurchasePassview::OnFrame() {
    PassSystem& passes = *PassSystem::instance();
    if (!IsOver())
        txtSeason->SetTextId(kStateOfSeasonText, passes.GetUserPassData(eventId)->passTier,
                             PassSystem::TiersOf(eventId).GetConfigHighestTier()->level,
                             passes.RemainText(eventId));
    SeasonView::OnFrame();
}

bool PurchasePassview::IsOver() const {
    return SeasonView::IsOver() || PassSystem::instance()->GetUserPassData(eventId)->HasPass();
}

void PurchasePassview::OnClickShowRule() {
    GUIManager::UIState()->UpdatePassRuleData(eventId);
    GUIManager::instance()->ShowView<Popup_PassRuleView>();
}

}  // namespace Orvale
