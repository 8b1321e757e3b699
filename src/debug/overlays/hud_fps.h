#pragma once

#include <limits>
#include <optional>
#include <span>
#include <string>

#include "engine/render/frame_times.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A small window for developers with the frame rate, facts about the device, and the times that the processor
// and the graphics chip need for a frame. After a battle it also shows the rates of this battle.
class HUDFPS : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ResetInfo() { battle = {}; }  // forgets the rates of the last battle

    // Green from 30 frames a second on, red up to 10, and yellow between them.
    static engine::Colour ColourOfRate(float rate);
    // The frame rate that the device could reach, judged by the slower of processor and graphics chip.
    // Returns nothing if there are no frames. The measured rate is often lower, because the game limits it.
    static std::optional<int> EstimateFPS(std::span<const engine::FrameTime> frames);

private:
    // The lowest, highest and average value of something that is measured again and again.
    struct Samples {
        void Add(double value);
        // A line for the window, or an empty text if nothing was measured. `pattern` formats the numbers.
        std::string Line(std::string_view name, std::string_view pattern) const;

        double least = std::numeric_limits<double>::max(), most = 0, total = 0;
        int count = 0;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnLoadStart();
    void OnLoadEnd();
    void SampleBattle();
    std::string Text(float rate) const;

    engine::Ref<engine::Label> figures;  // the window's text
    bool updateColor = true;             // whether the text has the colour of the frame rate
    float frequency = 0.5f;              // despite its name, the seconds between two updates
    int nbDecimal = 1;                   // the decimals of the frame rate

    float accum = 0;                            // seconds since the last update
    int frames = 0;                             // frames since the last update
    float deltatime = 0;                        // seconds since the last sample of a battle
    float loadStart = 0, loadingSceneTime = 0;  // when the last loading began, and how many seconds it took
    // The estimated frame rates of a battle, and the times of the graphics chip in milliseconds.
    struct {
        Samples rate, graphics;
    } battle;
};

}  // namespace Orvale
