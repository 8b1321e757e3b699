#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

struct Shot;

// Something that cameras see. Without a window nobody asks it to draw.
class Drawable : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;

    // Those with a higher order are drawn later, over others. Solids hide each other by where they stand.
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }

    // Once for every camera and frame: first lamps and still solids tell what is new of them, then everything
    // adds what the camera sees of it.
    virtual void Prepare(Shot& shot) { (void)shot; }
    virtual void Draw(Shot& shot) { (void)shot; }
    virtual bool IsSeenBy(const Shot& shot) const;  // by its object's layer

    // What stands on a stage is seen by the cameras of that stage alone; 0 is the world.
    std::uint64_t Stage() const { return stage; }
    void SetStage(std::uint64_t next) { stage = next; }

    static const std::vector<Drawable*>& All();  // the active ones

protected:
    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    void OnEnable() final;
    void OnDisable() final;

    int order = 0;
    std::uint64_t stage = 0;
};

}  // namespace engine
