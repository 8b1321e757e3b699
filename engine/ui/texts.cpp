#include "engine/ui/texts.h"

#include "engine/ui/canvas.h"

namespace engine {

namespace {
Texts::Source textSource = nullptr;
int textsVersion = 1;
}  // namespace

void Texts::SetSource(Source source) { textSource = source; }
std::optional<std::string> Texts::Find(int id) { return textSource ? textSource(id) : std::string(); }

void Texts::Changed() {
    ++textsVersion;
    Canvas::LayoutSoon();
}
int Texts::Version() { return textsVersion; }

}  // namespace engine
