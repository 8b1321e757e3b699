#include "engine/services/device_services.h"

#include "engine/core/timer.h"
#include "engine/data/user_files.h"
#include "engine/host/script_target.h"
#include "engine/services/service_panel.h"

namespace engine {

DESCRIBE(Notifications, areAllowed, Count, Cancel, CancelAll)
DESCRIBE(Consent, isAsked, formError, Given)
static const ScriptTarget notificationsInScripts([] { return &Notifications::Current(); });
static const ScriptTarget consentInScripts([] { return &Consent::Current(); });

namespace {
constexpr auto kConsentFile = "consent";  // of the service, which has nothing to do with the game's save
}

Consent::Answer Consent::Given() const {
    const auto said = UserFiles::Read(kConsentFile);
    return said ? ParseEnum<Answer>(*said) : Answer::Unknown;
}

// Who closes the form refuses.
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
