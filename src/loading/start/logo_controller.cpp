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
    do co_await engine::NextFrame();
    while (engine::Time::UnscaledNow() <= delayTimeInitRunner);
    engine::Contain(this, [&] { system.InitSDK(); });
    const std::array logos{&publisher, &developer};
    for (const auto* logo : logos) {
        if (!*logo) continue;
        image->SetPicture(*logo);
        co_await engine::RealSeconds(timeShowPerLogo);
    }

    TransitionManager& transition = *TransitionManager::instance();
    transition.SetFadingColor(1, 1, 1, 1);
    system.LangClick(nullptr);
    system.SetLanguage();  // the splash has texts
    system.isGameLogoShowing = false;
    transition.fadingTexture->SetEnabled(true);
    transition.BtnPlay->SetActive(true);
    system.ShowLoadFailure();
    Object().SetActive(false);
}

}  // namespace Orvale
