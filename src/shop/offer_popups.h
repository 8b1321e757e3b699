#pragma once

#include <functional>

#include "ui/popup_controller.h"

namespace Orvale {

// How many offers may greet the player on the map: two on a day's first visit, and then one in six visits.
// Every offer that opens by itself asks here. A profile with "skip_offers": 1 sees none.
class OfferPopups {
public:
    using Name = PopupController::POPUP_NAME;
    using Screen = engine::TypeInfo;  // of a wrapper: Popup_GrowthFundView::DescribedType()

    // False when this visit has had enough, or the screen isn't made yet: the offer keeps for another time.
    // `prepare` runs as the popup opens, and gives false when it is no longer wanted.
    static bool Greet(Name name, const Screen& screen, std::function<bool()> prepare = {});
    // By the player's own wish: it counts for nothing. A second tap brings no second one.
    static void Show(Name name, const Screen& screen, std::function<bool()> prepare = {});
    static bool MayGreet();
    static void EndVisit();  // the map is left

    // ---- Closing. However an offer closes, the next one in the queue may then open.
    static void Close();
    static void CloseIntoStore(engine::SceneObject& content,
                               std::function<void()> then = {});  // the map's icon

private:
    static void Queue(Name name, const Screen& screen, std::function<bool()> prepare);
};

}  // namespace Orvale
