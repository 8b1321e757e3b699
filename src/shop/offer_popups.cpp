#include "shop/offer_popups.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screen_wrapper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

namespace {

constexpr int kOffersAVisit = 1, kOffersOnFirstVisit = 2, kVisitsOfRest = 5;
constexpr StoredInt kSkipsOffers{{"skip_offers", Space::Normal}};  // for profiles, whose player has a script
constexpr StoredDate kDayOfLastOffer{{{"day_of_last_offer", Space::Normal}}};

struct VisitOffers {
    int shown = 0, most = 0;
    int rest = 0;  // visits, of a day on which he has been greeted
};
engine::PerRun<VisitOffers> visitOffers;

engine::Routine<> FreeQueueAfter(const OfferPopups::Screen* screen) {
    const auto opened = PopupController::Instance()->CurPopup;
    co_await engine::NextFrame();
    co_await engine::Until([screen] { return !WrapperKind::Live(*screen, ViewLayerType::Topmost); });
    if (PopupController::Instance()->CurPopup == opened) PopupController::Instance()->RemovePopup();
}

}  // namespace

bool OfferPopups::MayGreet() {
    // After a lost mission the way up comes first: the mission's card, with its upgrade.
    if (kSkipsOffers.Get() || DSystem::instance()->lastMainMissionStatus == "LOSE") return false;
    if (visitOffers->most == 0)
        visitOffers->most = kDayOfLastOffer.Get() != engine::WallClock::Now().Date() ? kOffersOnFirstVisit
                            : visitOffers->rest > 0                                  ? 0
                                                                                     : kOffersAVisit;
    return visitOffers->shown < visitOffers->most;
}

bool OfferPopups::Greet(Name name, const Screen& screen, std::function<bool()> prepare) {
    if (!MayGreet()) return false;
    ++visitOffers->shown;
    kDayOfLastOffer.Set(engine::WallClock::Now().Date());
    Queue(name, screen, std::move(prepare));
    return true;
}

void OfferPopups::Show(Name name, const Screen& screen, std::function<bool()> prepare) {
    const auto& queue = PopupController::Instance()->PopupList;
    const bool isThere =
        std::ranges::any_of(queue, [name](const auto& popup) { return popup->PopupName == name; });
    if (!isThere) Queue(name, screen, std::move(prepare));
}

void OfferPopups::Queue(Name name, const Screen& screen, std::function<bool()> prepare) {
    const auto open = [&screen, prepare = std::move(prepare)](const ViewParams&) {
        if (prepare && !prepare()) return PopupController::Instance()->Pop(0);
        GUIManager::instance()->ShowView(screen);
        DSystem::instance()->StartRoutine(FreeQueueAfter(&screen));
    };
    PopupController::Instance()->Push(open, name);
}

void OfferPopups::EndVisit() {
    visitOffers = {.rest = visitOffers->shown > 0 ? kVisitsOfRest : std::max(visitOffers->rest - 1, 0)};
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
