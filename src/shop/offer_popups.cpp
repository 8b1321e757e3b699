#include "shop/offer_popups.h"

#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "game/save/stored_value.h"
#include "ui/gui_manager.h"
#include "ui/screen_wrapper.h"
#include "ui/screens/wrappers/grey_screen.h"

namespace Orvale {

namespace {

constexpr int kOffersAVisit = 1, kOffersOnFirstVisit = 2;
constexpr StoredInt kSkipsOffers{{"skip_offers", Space::Normal}};  // for profiles, whose player has a script
constexpr StoredDate kDayOfLastOffer{{{"day_of_last_offer", Space::Normal}}};

struct VisitOffers {
    int shown = 0, most = 0;
};
engine::PerRun<VisitOffers> visitOffers;

}  // namespace

bool OfferPopups::MayGreet(const Screen& screen) {
    if (kSkipsOffers.Get() || GreyScreen::StandsIn(WrapperKind::TemplatePath(screen))) return false;
    if (visitOffers->most == 0)
        visitOffers->most =
            kDayOfLastOffer.Get() == engine::WallClock::Now().Date() ? kOffersAVisit : kOffersOnFirstVisit;
    return visitOffers->shown < visitOffers->most;
}

bool OfferPopups::Greet(Name name, const Screen& screen, std::function<bool()> prepare) {
    if (!MayGreet(screen)) return false;
    ++visitOffers->shown;
    kDayOfLastOffer.Set(engine::WallClock::Now().Date());
    Show(name, screen, std::move(prepare));
    return true;
}

void OfferPopups::Show(Name name, const Screen& screen, std::function<bool()> prepare) {
    const auto open = [&screen, prepare = std::move(prepare)](const ViewParams&) {
        if (prepare && !prepare()) return PopupController::Instance()->Pop(0);
        GUIManager::instance()->ShowView(screen);
    };
    PopupController::Instance()->Push(open, name);
}

void OfferPopups::EndVisit() { *visitOffers = {}; }

}  // namespace Orvale
