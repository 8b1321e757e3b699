#include "engine/services/device_services.h"

#include <SDL.h>

#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/user_files.h"
#include "engine/host/script_target.h"
#include "engine/net/web_request.h"
#include "engine/render/display.h"
#include "engine/services/service_panel.h"
#include "engine/text/format.h"

namespace engine {

DESCRIBE(Notifications, areAllowed, Count, Cancel, CancelAll)
DESCRIBE(Consent, isAsked, formError, Given)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget notificationsInScripts([] { return &Notifications::Current(); });
static const ScriptTarget consentInScripts([] { return &Consent::Current(); });

void Sharing::Mail(Letter letter) {
    mailed = std::move(letter);
    const std::string address = Format("mailto:{0}?subject={1}&body={2}", mailed.to,
                                       EscapeForUrl(mailed.subject), EscapeForUrl(mailed.body));
    if (Display::IsOpen() && SDL_OpenURL(address.c_str()))  // SDL gives 0 if that has worked
        log::Warning("no mail program can be opened: " + std::string(SDL_GetError()));
}

namespace {
constexpr auto kConsentFile = "consent";  // a file of its own, as this answer is no part of the game's save
}

Consent::Answer Consent::Given() const {
    const auto answer = UserFiles::Read(kConsentFile);
    return answer ? ParseEnum<Answer>(*answer) : Answer::Unknown;
}

// A player who closes the form without an answer refuses.
void Consent::ShowForm(std::function<void(const std::string&)> onEnd) {
    if (!formError.empty()) {
        Timer::AfterReal(0, [onEnd = std::move(onEnd), error = formError] { onEnd(error); });
        return;
    }
    ServicePanel::Open("UI/Services/Consent", [onEnd = std::move(onEnd)](int answer) {
        const bool isGiven = answer == Index(Answer::Given);
        UserFiles::Write(kConsentFile, ToText(isGiven ? Answer::Given : Answer::Refused));
        onEnd({});
    });
}

}  // namespace engine
