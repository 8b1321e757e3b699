/*
 * Keeps the label on a map button current, with the parent's name choosing both the events to
 * listen to and the text to show. RegisterListener runs at scene start, subscribes and refreshes
 * once. Every subscribed event leads to DetectNotificationShow, which works the text out anew
 * instead of using anything from the event.
 */
#include "unused/ui/screens/mission/control_map_2d_notice.h"

#include <map>

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ControlMap2DNotice)

namespace {

std::string StoreNotice() {
    // The promo outranks a sale: when both apply, the button shows "!" and not "Sale".
    if (DSystem::instance()->userData->curPromo() >= 0 && *DSystem::showNotiForPromoPack) return "!";
    return ConfigManager::instance()->configSkinForSale()->HasSaleOff() ||
                   ServerConfigManager::instance()->isSaleOffEventEnable
               ? "Sale"
               : "";
}

}  // namespace

void ControlMap2DNotice::RegisterListener() {
    DSystem& game = *DSystem::instance();
    if (!Object().Parent()) return;
    const std::map<std::string, std::vector<engine::Event<>*>> changes{
        {"BtnNotification", {&game.ActivityNotifications}},
        {"Quest", {&game.QuestComplete, &game.UnlockDailyQuest, &game.ResetDailyQuest}},
        {"Weapon", {&game.idGunSaleChange, &game.CheckPromoNotification}},
        {"Store",
         {&game.CheckPromoNotification, &game.SkinSaleOffChange, &game.CheckSaleOffEventNotification}}};
    const auto own = changes.find(Object().Parent()->Name());
    // A parent with another name gets no listeners and no first refresh, so its label keeps the
    // text it has.
    if (own == changes.end()) return;
    for (engine::Event<>* change : own->second)
        change->Add(this, &ControlMap2DNotice::DetectNotificationShow);
    game.DoneToLoadGameData.Add(this, &ControlMap2DNotice::DetectNotificationShow);
    // The events tell only of later changes, so the first text is set here.
    DetectNotificationShow();
}

void ControlMap2DNotice::DetectNotificationShow() {
    const auto label = Get<engine::Label>();
    if (!label || !Object().Parent()) return;
    auto& user = *DSystem::instance()->userData;
    const std::string& button = Object().Parent()->Name();
    if (button == "BtnNotification") label->SetText("");
    if (button == "Quest") label->SetText(user.GetQuestNoticeString());
    if (button == "Weapon") label->SetText(user.GetWeaponNoticeText());
    if (button == "Store") label->SetText(StoreNotice());
}

}  // namespace Orvale
