#include "engine/ui/texts.h"

#include <utility>

#include "engine/core/per_run.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {
Texts::Source textSource = nullptr;
int textsVersion = 1;
PerRun<bool> areTextsForFinger;
}  // namespace

void Texts::SetSource(Source source) { textSource = source; }
// Without a source, all texts are empty, as before a language is loaded.
std::optional<std::string> Texts::Find(int id) { return textSource ? textSource(id) : std::string(); }

void Texts::Changed() {
    ++textsVersion;
    Canvas::LayoutSoon();
}
int Texts::Version() { return textsVersion; }

bool Texts::AreForFinger() { return *areTextsForFinger; }
void Texts::SetForFinger(bool isFinger) {
    if (*areTextsForFinger == isFinger) return;
    *areTextsForFinger = isFinger;
    Changed();
}

}  // namespace engine
