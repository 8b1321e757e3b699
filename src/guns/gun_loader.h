#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/wrap_mode.h"
#include "engine/scene/scene_object.h"
#include "guns/gun_anim_idx.h"

namespace Orvale {

struct GunConfigRecord;
struct GunFullModelAnimationRecord;

struct GunAnimData {
    engine::Ref<engine::Clip> clip;  // null if its file is missing
    engine::WrapMode wrapMode = engine::WrapMode::Default;
    std::vector<engine::Ref<engine::Clip>> clips;  // further clips, which only the static bow adds

    void AddClip(const engine::Ref<engine::Clip>& further);
    bool ClipContains(std::string_view name) const;  // whether `clips` has a clip of this name
};

// Loads the model and the clips of one gun for a battle. Each clip is a copy, because the loader changes it:
// clips of the hands get an event near their end, and this event makes GunController go on to its next
// status.
class GunLoader {
public:
    using Table = std::map<GunAnimIdx, GunAnimData>;

    // `formainplayer`: for the player, of whom only the hands are seen. Allies are seen as a whole, and need
    // clips for their whole body.
    GunLoader(int id, bool formainplayer);

    void ShowGun();
    // Takes the gun out of the hands and makes it a child of `keeper`. Else the clips of the hands would also
    // move the parts of the hidden gun.
    void HideGun(engine::SceneObject& keeper);
    void DestroyModels();
    static engine::Ref<engine::Clip> LoadAnim(const std::string& animName);
    // Prepares a clip that a gun has loaded by itself. With `isUsedIncreaseFireSpeed30Boost`, the next shot
    // may follow earlier, by 30 % of the clip's length.
    void AddEventForClip(GunAnimIdx animIdx, bool isUsedIncreaseFireSpeed30Boost,
                         const engine::Ref<engine::Clip>& clip, engine::WrapMode wrapMode) const;

    int gunID = 0;
    bool Loaded = false;         // false if the gun's model is missing
    bool isShoot3Steps = false;  // the gun has a clip each for the start, the middle and the end of its fire
    std::string FlashEffect;     // the muzzle flash, "ef1" to "ef5", or "none"
    const GunConfigRecord* configAnim = nullptr;
    const GunFullModelAnimationRecord* fullModelAnimRecord = nullptr;
    engine::Ref<engine::SceneObject> gunModel, gunModelL;
    Table handAnim, gunAnim, grenadeAnim, camAnim;  // nothing plays the clips of `grenadeAnim`

private:
    bool LoadModels();
    void LoadHandClips();
    void LoadBodyClips();
    void LoadGunClips();
    void LoadCameraClips();
    void Add(Table& table, std::initializer_list<std::pair<GunAnimIdx, std::string_view>> files) const;
    GunAnimData LoadAnimData(const std::string& clipFileName, GunAnimIdx animIdx) const;
    float EndEventTime(GunAnimIdx animIdx, float length) const;  // seconds from the start of the clip
};

}  // namespace Orvale
