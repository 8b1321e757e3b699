#pragma once

namespace engine {

// How much work the picture may be. All of it can change at any time.
struct DisplaySettings {
    // The world is drawn with this part of the window's pixels on each side and then stretched over it; the
    // UI stays sharp.
    float pictureScale = 1;
    int quality = 2;  // 1 leaves out soft edges, 0 the shadows of figures too

    int frameRate = 0;           // 0: as many frames as the screen shows
    bool waitsForScreen = true;  // frames come in step with it, at the next higher rate that it can do
    bool hurriesToAim = false;   // while the mouse aims, as many as the screen and the machine can do
};

}  // namespace engine
