/*
 * Runs several separate offer dialogs: a timed technology offer, a choice of purchases for a
 * player short of money or tickets, ways to free gold, and the frame of a recommended pack. They
 * share no state of their own; purchases reach the technology offer as IAP events, and the buy
 * buttons pass on to ControlMapHelper. The pack's frame marks itself in DSystem's submap state,
 * which is why its Show and Hide belong together.
 */
#include "unused/shop/offer_dialogs.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_recommend.h"
#include "engine/core/log.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/utils.h"
#include "liveops/event_statics.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/host/older_dialogs.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(DialogTechOffer, endEventTime, countDownTimeLbl, packsPos)
DESCRIBE(DialogNotEnough, PromoPackTemplate, baseDialog, baseDialog_Big, sections, HideMe,
         BtnGameMoneyBuyMore, BtnPayMoneyBuyMore, BtnPayMoneyFreeGold)
DESCRIBE(FreeGoldController, facebook, tapjoy, googlePlay, BtnFacebook, BtnGooglePlay, BtnTapjoy)
DESCRIBE(GuiRecommendPackEvent, Show, Hide)
DESCRIBE(GuiRecommendPackController)

namespace {

// kTicketSection is an index into sections, and kTwoPacks is a promo type, not a count.
constexpr int kTechOfferEndsText = 5316, kTicketSection = 4, kTwoPacks = 9;
constexpr float kPackWidth = 330;

void TellOfFreeGold() { DMessageBox::instance()->ShowNotice("", "Comming Soon..."); }

}  // namespace

// ---- Technology

void DialogTechOffer::OnCreate() { GameDirector::Events().AddEventHandler<&DialogTechOffer::Dispatch>(this); }
// The handler was registered with this object, so it has to be removed before the object goes;
// otherwise a later purchase would call into a destroyed dialog.
void DialogTechOffer::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&DialogTechOffer::Dispatch>(this);
}

// Other purchases and failed ones are ignored. A match removes all packs at once, not just the one
// bought, while the dialog and its countdown stay.
void DialogTechOffer::Dispatch(const IAPActionEvent& event) {
    if (event.ActionType == IAPAction::IAPSuccessful &&
        Query::GetString("recommendtype", event.QueryStr) == "TECHOFFER")
        Utils::DestroyAllChildren(*packsPos);
}

void DialogTechOffer::OnFrame() {
    // Without an end the label keeps whatever text it has.
    if (endEventTime < 1) return;
    const std::int64_t left = endEventTime - engine::WallClock::Now().Ticks();
    countDownTimeLbl->SetText(left < 0 ? "<color=#FF0000>Ended</color>"
                                       : engine::Format("{0} <color=#00FF00>{1}</color>",
                                                        DUtil::GetString(kTechOfferEndsText),
                                                        DUtil::TimeToStringFull(left)));
}

// ---- Short of money

void DialogNotEnough::MyScale(engine::Vec3 from, engine::Vec3 to) {
    // A tween still running would go on changing the scale against the new one, for instance when
    // the dialog is reopened while it shrinks.
    engine::Tween::KillAllOf(Object());
    Object().SetActive(true);
    Object().SetLocalScale(from);
    // The test is on the target, not on the animated scale: HideMe passes exactly zero, so the
    // object is switched off only after it has shrunk.
    engine::Tween::Scale(Object(), to, 0.2f).OnEnd([this, to] { Object().SetActive(to != engine::Vec3()); });
}

void DialogNotEnough::HideMe() { MyScale(engine::Vec3::One(), {}); }

void DialogNotEnough::showTicketBuyPromo(int type) {
    MyScale({}, engine::Vec3::One());
    baseDialog->SetActive(false);
    baseDialog_Big->SetActive(true);
    for (int i = 0; i < std::ssize(sections); ++i) sections[i]->SetActive(i == kTicketSection);
    ConfigManager& tables = *ConfigManager::instance();
    auto packs = tables.configRecommendPack_MonkeyEvent()->FindAll(
        [type](const RecommendPackRecord& pack) { return pack.promoType == type; });
    // Type 9 has two places; other types take their number from EventStatics. Packs beyond that
    // are cut from the end, so those found first stay.
    const int places = type == kTwoPacks ? 2 : EventStatics::monkeyEventUniversalTicketBuyMoreMaxPack;
    if (std::ssize(packs) > places) packs.resize(places);
    PromoPackTemplate.Show(packs, [&](PromoPackObjectNewCtrl& cell, const RecommendPackRecord* pack,
                                      int number) {
        // The row is centred on the number of places, not of packs found. With two places, numbers
        // 0 and 1 land at -165 and 165; with three, 0 to 2 land at -330, 0 and 330.
        cell.Object().SetLocalPosition(
            {(static_cast<float>(1 - places) / 2 + static_cast<float>(number)) * kPackWidth, 0, 0});
        cell.InitInfo(*pack, tables.configRecommendPackItem_MonkeyEvent()->GetListItemByPackID(pack->index),
                      RecommendPackMng::TYPE::MONKEY_EVENT_TOKEN, {});
    });
}

void DialogNotEnough::BtnGameMoneyBuyMore() { ControlMapHelper::AddMoreClickCash(); }
void DialogNotEnough::BtnPayMoneyBuyMore() { ControlMapHelper::AddMoreClickGold(); }
void DialogNotEnough::BtnPayMoneyFreeGold() { TellOfFreeGold(); }

void FreeGoldController::SetDisplay() {
    facebook->SetInteractable(false);
    googlePlay->SetInteractable(false);
    tapjoy->SetInteractable(true);
}

// BtnGooglePlay comes here too, so either button opens the store and then both are disabled by
// SetDisplay.
void FreeGoldController::BtnFacebook() {
    DSystem::instance()->OpenStoreToRate();
    SetDisplay();
}
void FreeGoldController::BtnGooglePlay() { BtnFacebook(); }

void FreeGoldController::BtnTapjoy() {
    engine::log::Warning("TAPJOY");
    TellOfFreeGold();
}

// ---- A recommended pack

void GuiRecommendPackEvent::Show() {
    DSystem& game = *DSystem::instance();
    // The state is taken only when it is free, so another submap that is open keeps its own.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_RECOMMENDPACK);
}

void GuiRecommendPackEvent::Hide() {
    DSystem& game = *DSystem::instance();
    // Only the pack's own state is cleared, so hiding this frame can't end another submap's. The
    // click count below is updated in either case.
    if (game.subMapState() == SubMapState::MAP_STATE_RECOMMENDPACK)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    ControlMapHelper::UpdateCountFrameClick();
}

engine::Ref<engine::SceneObject> GuiRecommendPackController::Init() {
    // Show uses this reference without a test, so Init has to come first.
    guiRecommendPackEvent = OlderDialogs::Make<GuiRecommendPackEvent>(*this);
    return GuiController::Init();
}

void GuiRecommendPackController::Show(Params params) {
    guiRecommendPackEvent->Show();
    GuiController::Show(params);
}

}  // namespace Orvale
