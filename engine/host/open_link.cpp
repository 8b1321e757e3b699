#include "engine/host/open_link.h"

#include <SDL.h>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/render/display.h"

namespace engine {

void OpenLink(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://") &&
        !address.starts_with("market://"))
        throw Error("\"" + address + "\" is not a web address");
    log::Info("opens " + address);
    if (Display::IsOpen() && SDL_OpenURL(address.c_str()))
        log::Warning("the link can't be opened: " + std::string(SDL_GetError()));
}

}  // namespace engine
