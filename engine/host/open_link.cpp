#include "engine/host/open_link.h"

#include <SDL.h>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/render/display.h"

namespace engine {

void OpenLink(const std::string& address) {
    const bool isKnownKind =
        address.starts_with("https://") || address.starts_with("http://") || address.starts_with("market://");
    if (!isKnownKind) throw Error("\"" + address + "\" is not a web address");
    log::Info("opens " + address);
    if (!Display::IsOpen()) return;
    const bool hasFailed = SDL_OpenURL(address.c_str()) != 0;
    if (hasFailed) log::Warning("the link can't be opened: " + std::string(SDL_GetError()));
}

}  // namespace engine
