#pragma once

#include <string>
#include <vector>

namespace engine {

class SceneObject;

// Finds flaws in the layout of a screen, and describes each in a line. This needs no window. These are flaws:
// - a word that is cut, or a character that no font has
// - texts that overlap
// - a text, a panel or a control that is partly off the screen
// - a control that is covered, or smaller than a fingertip
// - a text or picture that belongs to a button, but where a click goes elsewhere
// - more than one green button, as this colour marks the next step
std::vector<std::string> FindScreenFlaws(SceneObject& screen);

}  // namespace engine
