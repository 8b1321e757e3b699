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

// How many offers a visit to the map brings at most. The first visit of a day brings more.
constexpr int kOffersOnFirstVisit = 2, kOffersOnLaterVisit = 1;
constexpr int kBattlesBetweenOffers = 6;  // on the same day
// Until the player has won this mission, only offers with `isOnlyChance` come.
constexpr int kMissionOfFirstBoss = 15;
// 1 in the saved games of tours/profiles, so that no offer gets in the way of the scripts that start from
// them.
constexpr StoredInt kSkipsOffers{{"skip_offers", Space::Normal}};
constexpr StoredDate kDayOfLastOffer{{{"day_of_last_offer", Space::Normal}}};
// How many battles the player still has to fight before the next offer of the same day.
constexpr StoredInt kBattlesLeftOfRest{
    {"rest_of_offers", Space::Normal}, /*missing=*/0, /*most=*/kBattlesBetweenOffers};
// The `kind` of each offer that the player has seen; the one that he saw last is at the end.
constexpr StoredJson<std::vector<std::string>> kSeenOffers{{{"seen_offers", Space::Normal}}};

// The offers of the present visit to the map.
struct VisitOffers {
    int shown = 0;  // how many offers have come
    int most = 0;   // how many offers may come; 0: not decided yet, or none
};
engine::PerRun<VisitOffers> visitOffers;
engine::PerRun<std::vector<OfferPopups::Offer>> suggestedOffers;  // the offers suggested in this frame

// How many offers a visit that begins now may bring.
int MostOffersNow() {
    const bool hasGreetedToday = kDayOfLastOffer.Get() == engine::WallClock::Now().Date();
    if (!hasGreetedToday) return kOffersOnFirstVisit;
    return kBattlesLeftOfRest.Get() > 0 ? 0 : kOffersOnLaterVisit;
}

// Whether one more offer may come in this visit.
bool HasRoom() {
    // Once a visit may bring offers, their number is not asked for again, because the first offer changes the
    // values that MostOffersNow reads.
    if (visitOffers->most == 0) visitOffers->most = MostOffersNow();
    return visitOffers->shown < visitOffers->most;
}

// Whether a popup with this name is in the queue. The popup that is open now is in the queue, too.
bool IsWaiting(OfferPopups::Name name) {
    return std::ranges::any_of(PopupController::Instance()->PopupList,
                               [name](const auto& popup) { return popup->PopupName == name; });
}

// Waits for one frame, so that all offers that are due can be suggested first. `choose` is
// OfferPopups::Choose, which is private.
engine::Routine<> ChooseSoon(void (*choose)()) {
    co_await engine::NextFrame();
    choose();
}

// The queue opens its next popup only when the current one has been removed. This routine removes the current
// popup as soon as its screen has closed, so the screen needn't do that.
engine::Routine<> FreeQueueAfter(const OfferPopups::Screen* screen) {
    const auto opened = PopupController::Instance()->CurPopup;
    co_await engine::NextFrame();
    co_await engine::Until([screen] { return !WrapperKind::Live(*screen, ViewLayerType::Topmost); });
    if (PopupController::Instance()->CurPopup == opened) PopupController::Instance()->RemovePopup();
}

}  // namespace

void OfferPopups::Suggest(Offer offer) {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const bool isNewcomer = user.battleCompleted.Max() < kMissionOfFirstBoss;
    const bool isTooEarly = isNewcomer && !offer.isOnlyChance;
    // After a lost battle the map opens the mission's card, which shows the player how to get stronger. An
    // offer would cover it.
    const bool hasLostLastBattle = user.losingStack > 0;
    if (kSkipsOffers.Get() || hasLostLastBattle || isTooEarly || IsWaiting(offer.name)) return;
    if (offer.kind.empty()) offer.kind = offer.screen.get().name;
    if (suggestedOffers->empty()) DSystem::instance()->StartRoutine(ChooseSoon(Choose));
    suggestedOffers->push_back(std::move(offer));
}

void OfferPopups::Choose() {
    std::vector<Offer> offers = std::exchange(*suggestedOffers, {});
    // The Outbreak, an event, sells packs of its own, which have the name PROMOTION. All other offers belong
    // to the normal game, and stay due until the player is back there.
    if (EventShortTimeController::IsInSpecialSpace())
        std::erase_if(offers, [](const Offer& offer) { return offer.name != Name::PROMOTION; });
    const std::vector<std::string> seen = kSeenOffers.Get();
    // The offer's place in `seen`: the lower, the longer ago. For a new offer it is the list's size.
    const auto lastSeen = [&](const Offer& offer) {
        return std::ranges::find(seen, offer.kind) - seen.begin();
    };
    const auto isNew = [&](const Offer& offer) { return lastSeen(offer) == std::ssize(seen); };
    // New offers come first, and among them those that are due only for a short time. The other offers
    // follow, beginning with the one that the player hasn't seen for the longest time.
    std::ranges::stable_sort(offers, {}, [&](const Offer& offer) {
        if (!isNew(offer)) return lastSeen(offer);
        return offer.isOnlyChance ? std::ptrdiff_t{-2} : std::ptrdiff_t{-1};
    });
    for (const Offer& offer : offers) {
        // The first offer of a visit can be any offer. A second one comes only if the player has never seen
        // it.
        const bool isFirst = visitOffers->shown == 0;
        const bool comesAnyway = isFirst && isNew(offer) && offer.isOnlyChance;
        const bool mayCome = comesAnyway || (HasRoom() && (isFirst || isNew(offer)));
        if (!mayCome) return;  // the offers after this one may not come either
        // This loop may just have queued another offer with the same name.
        if (!IsWaiting(offer.name)) Greet(offer);
    }
}

// Queues an offer that was chosen for this visit. When the offer's turn comes, the player gets a rest from
// offers for the next battles, even if this offer is no longer wanted and doesn't open.
void OfferPopups::Greet(const Offer& offer) {
    ++visitOffers->shown;
    Queue(offer.name, offer.screen, [kind = offer.kind, prepare = offer.prepare] {
        kDayOfLastOffer.Set(engine::WallClock::Now().Date());
        kBattlesLeftOfRest.Set(kBattlesBetweenOffers);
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
        // An offer that is no longer wanted leaves the queue, so that the next popup can open.
        if (prepare && !prepare()) return PopupController::Instance()->Pop(/*delay=*/0);
        GUIManager::instance()->ShowView(screen);
        DSystem::instance()->StartRoutine(FreeQueueAfter(&screen));
    };
    PopupController::Instance()->Push(open, name);
}

bool OfferPopups::HasGreeted() { return visitOffers->shown > 0; }
void OfferPopups::EndVisit() { visitOffers = VisitOffers(); }

void OfferPopups::OnBattleOver() {
    const int battlesLeft = kBattlesLeftOfRest.Get();
    if (battlesLeft > 0) kBattlesLeftOfRest.Set(battlesLeft - 1);
}

void OfferPopups::Close() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

void OfferPopups::CloseIntoStore(engine::SceneObject& content, std::function<void()> then) {
    constexpr float kSeconds = 0.25f;
    if (engine::Tween::IsAnyRunningOn(content)) return;  // the popup is closing already
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const auto& map = ControlMapView::instance();
    const bool isOnMap = map && map->Object().IsActive();
    // Away from the map there is no shop icon, and the popup shrinks where it is.
    const auto shopIcon = isOnMap ? map->GetShopBankPoint() : ControlMapView::Point();
    if (shopIcon) engine::Tween::Move(content, shopIcon->pic->Position(), kSeconds).Unscaled();
    engine::Tween::Scale(content, {}, kSeconds).Unscaled().OnEnd([then = std::move(then)] {
        Close();
        if (then) then();
    });
}

}  // namespace Orvale
