#include "engine/input/clipboard.h"

#include <SDL.h>

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/render/display.h"

namespace engine {

namespace {
PerRun<std::string> copiedText;
}

void Clipboard::Set(const std::string& text) {
    copiedText = text;
    if (Display::IsOpen() && SDL_SetClipboardText(text.c_str()))
        log::Warning("the text can't be copied: " + std::string(SDL_GetError()));
}

std::string Clipboard::Text() {
    if (!Display::IsOpen()) return *copiedText;
    char* const copied = SDL_GetClipboardText();
    std::string text = copied ? copied : "";
    SDL_free(copied);
    return text;
}

}  // namespace engine
