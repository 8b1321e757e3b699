#pragma once

namespace engine {

// These settings decide how much work the machine has with the picture. They can change at any time.
struct DisplaySettings {
    // The picture of the world has this part of the window's width and height, and is then stretched over the
    // window. The UI always has all pixels.
    float pictureScale = 1;
    int quality = 2;  // 1 leaves out the smoothing of edges, 0 also the shadows of figures

    int frameRate = 0;  // frames a second; 0 for as many as the screen can show
    // Whether each frame is shown for a whole number of the screen's refreshes. If the screen can't show
    // exactly `frameRate` frames a second then, it shows a few more.
    bool waitsForScreen = true;
    // While the mouse aims, the game ignores `frameRate`, and shows as many frames as screen and machine can.
    bool hurriesToAim = false;
};

}  // namespace engine
