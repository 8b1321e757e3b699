/*
 * Adds up frame times and, once they pass 0.1 seconds, gives the image a random opaque colour.
 */
#include "unused/effects/scenery/randomize_color.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time;

DESCRIBE(RandomizeColor)

void RandomizeColor::OnSceneStart() {
    me = Get<engine::Image>();
    chance = engine::RandomSource(Id());
}

void RandomizeColor::OnFrame() {
    if (!me || (count += Time::Delta()) <= 0.1f) return;
    count = 0;
    // The limits keep out pure black and white.
    me->SetColour({chance.Range(0.1f, 0.9f), chance.Range(0.1f, 0.9f), chance.Range(0.1f, 0.9f), 1});
}

}  // namespace Orvale
