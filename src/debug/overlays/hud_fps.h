#pragma once

#include <limits>
#include <optional>
#include <span>
#include <string>

#include "engine/render/frame_times.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A window that can be dragged: the frame rate, the device, what a frame costs, and after a battle its
// figures.
class HUDFPS : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ResetInfo() { battle = {}; }

    static engine::Colour ColourOfRate(float rate);
    // What the slower of processor and graphics chip allows; none without frames.
    static std::optional<int> EstimateFPS(std::span<const engine::FrameTime> frames);

private:
    struct Samples {
        void Add(double value);
        std::string Line(std::string_view name, std::string_view pattern) const;  // empty without a sample

        double least = std::numeric_limits<double>::max(), most = 0, total = 0;
        int count = 0;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnLoadStart();
    void OnLoadEnd();
    void SampleBattle();
    std::string Text(float rate) const;

    engine::Ref<engine::Label> figures;
    bool updateColor = true;
    float frequency = 0.5f;
    int nbDecimal = 1;

    float accum = 0, deltatime = 0, loadStart = 0, loadingSceneTime = 0;
    int frames = 0;
    struct {
        Samples rate, graphics;
    } battle;
};

}  // namespace Orvale
