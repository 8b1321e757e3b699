#include "shop/offer_popups.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screen_wrapper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

namespace {

constexpr int kOffersAVisit = 1, kOffersOnFirstVisit = 2, kBattlesBetween = 6;
constexpr int kFirstBoss = 15;  // up to this mission only what is due once greets him
// Set in tours/profiles, from which scripts start.
constexpr StoredInt kSkipsOffers{{"skip_offers", Space::Normal}};
constexpr StoredDate kDayOfLastOffer{{{"day_of_last_offer", Space::Normal}}};
// Battles, on a day on which he has been greeted
constexpr StoredInt kRest{{"rest_of_offers", Space::Normal}, 0, kBattlesBetween};
constexpr StoredJson<std::vector<std::string>> kSeenOffers{
    {{"seen_offers", Space::Normal}}};  // the last one last

struct VisitOffers {
    int shown = 0;
    int most = 0;  // 0: not decided, or none so far
};
engine::PerRun<VisitOffers> visitOffers;
engine::PerRun<std::vector<OfferPopups::Offer>> suggestedOffers;  // in this frame

bool HasRoom() {
    if (visitOffers->most == 0)
        visitOffers->most = kDayOfLastOffer.Get() != engine::WallClock::Now().Date() ? kOffersOnFirstVisit
                            : kRest.Get() > 0                                        ? 0
                                                                                     : kOffersAVisit;
    return visitOffers->shown < visitOffers->most;
}

// Or open.
bool IsWaiting(OfferPopups::Name name) {
    return std::ranges::any_of(PopupController::Instance()->PopupList,
                               [name](const auto& popup) { return popup->PopupName == name; });
}

engine::Routine<> ChooseSoon(void (*choose)()) {
    co_await engine::NextFrame();
    choose();
}

engine::Routine<> FreeQueueAfter(const OfferPopups::Screen* screen) {
    const auto opened = PopupController::Instance()->CurPopup;
    co_await engine::NextFrame();
    co_await engine::Until([screen] { return !WrapperKind::Live(*screen, ViewLayerType::Topmost); });
    if (PopupController::Instance()->CurPopup == opened) PopupController::Instance()->RemovePopup();
}

}  // namespace

void OfferPopups::Suggest(Offer offer) {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const bool isNewcomer = user.battleCompleted.Max() < kFirstBoss;
    // After a lost battle the way up comes first: the mission's card, with its upgrade.
    if (kSkipsOffers.Get() || user.losingStack > 0 || (isNewcomer && !offer.isOnlyChance) ||
        IsWaiting(offer.name))
        return;
    if (offer.kind.empty()) offer.kind = offer.screen.get().name;
    if (suggestedOffers->empty()) DSystem::instance()->StartRoutine(ChooseSoon(Choose));
    suggestedOffers->push_back(std::move(offer));
}

void OfferPopups::Choose() {
    std::vector<Offer> offers = std::exchange(*suggestedOffers, {});
    // There the short-time event sells its own packs. What is of the normal game stays due.
    if (EventShortTimeController::IsInSpecialSpace())
        std::erase_if(offers, [](const Offer& offer) { return offer.name != Name::PROMOTION; });
    const std::vector<std::string> seen = kSeenOffers.Get();
    const auto lastSeen = [&](const Offer& offer) {
        return std::ranges::find(seen, offer.kind) - seen.begin();
    };
    const auto isNew = [&](const Offer& offer) { return lastSeen(offer) == std::ssize(seen); };
    std::ranges::stable_sort(offers, {}, [&](const Offer& offer) {
        return isNew(offer) ? (offer.isOnlyChance ? -2 : -1) : lastSeen(offer);
    });
    for (const Offer& offer : offers) {
        const bool isFirst = visitOffers->shown == 0;
        const bool comesAnyway = isFirst && isNew(offer) && offer.isOnlyChance;
        if (!comesAnyway && !(HasRoom() && (isFirst || isNew(offer)))) return;
        if (!IsWaiting(offer.name)) Greet(offer);
    }
}

void OfferPopups::Greet(const Offer& offer) {
    ++visitOffers->shown;
    Queue(offer.name, offer.screen, [kind = offer.kind, prepare = offer.prepare] {
        kDayOfLastOffer.Set(engine::WallClock::Now().Date());
        kRest.Set(kBattlesBetween);
        if (prepare && !prepare()) return false;
        std::vector<std::string> seen = kSeenOffers.Get();
        std::erase(seen, kind);
        seen.push_back(kind);
        kSeenOffers.Set(seen);
        return true;
    });
}

void OfferPopups::Show(Name name, const Screen& screen, std::function<bool()> prepare) {
    if (!IsWaiting(name)) Queue(name, screen, std::move(prepare));
}

void OfferPopups::Queue(Name name, const Screen& screen, std::function<bool()> prepare) {
    const auto open = [&screen, prepare = std::move(prepare)](const ViewParams&) {
        if (prepare && !prepare()) return PopupController::Instance()->Pop(0);
        GUIManager::instance()->ShowView(screen);
        DSystem::instance()->StartRoutine(FreeQueueAfter(&screen));
    };
    PopupController::Instance()->Push(open, name);
}

bool OfferPopups::HasGreeted() { return visitOffers->shown > 0; }
void OfferPopups::EndVisit() { visitOffers = VisitOffers(); }

void OfferPopups::OnBattleOver() {
    if (const int rest = kRest.Get(); rest > 0) kRest.Set(rest - 1);
}

void OfferPopups::Close() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

void OfferPopups::CloseIntoStore(engine::SceneObject& content, std::function<void()> then) {
    constexpr float kSeconds = 0.25f;
    if (engine::Tween::IsAnyRunningOn(content)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const auto& map = ControlMapView::instance();
    if (const auto store =
            map && map->Object().IsActive() ? map->GetShopBankPoint() : ControlMapView::Point())
        engine::Tween::Move(content, store->pic->Position(), kSeconds).Unscaled();
    engine::Tween::Scale(content, {}, kSeconds).Unscaled().OnEnd([then = std::move(then)] {
        Close();
        if (then) then();
    });
}

}  // namespace Orvale
