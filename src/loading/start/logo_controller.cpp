#include "loading/start/logo_controller.h"

#include <array>

#include "engine/core/contain.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "loading/transition_manager.h"

namespace Orvale {

DESCRIBE(LogoController, publisher, developer, image, timeShowPerLogo, delayTimeInitRunner)

engine::Routine<> LogoController::ShowLogos() {
    DSystem& system = *DSystem::instance();
    do {
        co_await engine::NextFrame();
    } while (engine::Time::UnscaledNow() <= delayTimeInitRunner);
    // Starts analytics and downloads. Contain logs an error in there, and the logos show all the same.
    engine::Contain(this, [&] { system.InitSDK(); });
    const std::array logos{&publisher, &developer};
    for (const auto* logo : logos) {
        if (!*logo) continue;
        image->SetPicture(*logo);
        co_await engine::RealSeconds(timeShowPerLogo);
    }

    TransitionManager& transition = *TransitionManager::instance();
    transition.SetFadingColor(1, 1, 1, 1);  // white, so that the picture keeps its colours
    system.LangClick(nullptr);              // has no effect, because there is no button
    system.SetLanguage();                   // the title screen has texts
    system.isGameLogoShowing = false;
    transition.fadingTexture->SetEnabled(true);  // the title screen's picture
    transition.BtnPlay->SetActive(true);
    system.ShowLoadFailure();  // a notice, if the save could not be read
    Object().SetActive(false);
}

}  // namespace Orvale
