#pragma once

#include "engine/scene/asset.h"

namespace Orvale {

// Lets the game's makers change numbers from afar: each described field of an asset is a remote value.
struct RemoteValues {
    static void Take(engine::Asset& asset);  // fields without a value stay; one that can't be read is logged
};

}  // namespace Orvale
