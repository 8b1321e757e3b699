#include "engine/audio/sound_listener.h"

#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(SoundListener)

namespace {

PerRun<std::vector<SoundListener*>> listeners;  // in the order in which they were switched on

struct CameraSearch {
    Ref<Component> found;
    std::int64_t frame = -1;  // the frame of the last search, as one search in a frame is enough
};
PerRun<CameraSearch> cameraSearch;

// Finds the type by its name instead of including its header, because sound must work without the code that
// draws.
Component* FindCamera() {
    CameraSearch& search = *cameraSearch;
    if (search.frame != Time::Frame()) {
        search.frame = Time::Frame();
        const TypeInfo* type = TypeInfo::Find("Camera");
        if (type && !(search.found && search.found->IsActive())) search.found = FindFirst(*type);
    }
    return search.found.Get();
}

}  // namespace

Vec3 SoundListener::FromEars(Vec3 position) {
    // Without a listener and a camera, the ears are at the origin of the world.
    const Component* ears = listeners->empty() ? FindCamera() : listeners->back();
    return ears ? ears->Turn().Inverse() * (position - ears->Position()) : position;
}

void SoundListener::OnEnable() { listeners->push_back(this); }
void SoundListener::OnDisable() { std::erase(*listeners, this); }

}  // namespace engine
