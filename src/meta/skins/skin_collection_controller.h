#pragma once

namespace Orvale {

// Sets of skins that add power once they are complete. None is counted yet.
class SkinCollectionController {
public:
    static void CheckCollections() {}
};

}  // namespace Orvale
