#pragma once

#include <string>
#include <vector>

namespace engine {

class SceneObject;

// What is wrong with a screen as it stands, a line for each: a cut word, texts that overlap, a missing glyph,
// a panel off the screen, a button that is covered or smaller than a fingertip, a word of a button where a
// click goes elsewhere, and more than one green button: that colour is for the next step. Needs no window.
std::vector<std::string> FindScreenFlaws(SceneObject& screen);

}  // namespace engine
