#include "core/atlas_loader.h"

#include <map>

#include "core/is_one_of.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"

namespace Orvale {

DESCRIBE(AtlasLoader)

namespace {

struct ArrivedAtlases {
    std::map<std::string, AtlasLoader::Atlas> delivered;  // the first atlas of each tag
    std::vector<AtlasLoader::Atlas> waiting;              // arrived before the engine's first request
    engine::PictureAtlas::Delivery deliver;               // from the latest request; empty before the first
};
engine::PerRun<ArrivedAtlases> atlases;

// The engine gets a duplicate as well. The warning is only for developers.
void Deliver(const AtlasLoader::Atlas& atlas) {
    atlases->deliver(atlas);
    AtlasLoader::Atlas& firstOfTag = atlases->delivered[atlas->Tag()];
    if (firstOfTag)
        engine::log::Warning("Duplicate Atlas Loaded : " + atlas->Tag() + " " + atlas->Path());
    else
        firstOfTag = atlas;
}

}  // namespace

void AtlasLoader::CacheAtlasCDN(const Atlas& atlas) {
    if (!atlas) return;
    engine::Contain(/*where=*/nullptr, [&] {
        if (atlases->deliver)
            Deliver(atlas);
        else if (!IsOneOf(atlas, atlases->waiting))
            atlases->waiting.push_back(atlas);
    });
}

void AtlasLoader::CheckWaitAtlasLoad() {
    if (!atlases->deliver) return;
    for (const Atlas& atlas : std::exchange(atlases->waiting, {})) Deliver(atlas);
}

const std::vector<AtlasLoader::Atlas>& AtlasLoader::listAtlasWaitLoad() { return atlases->waiting; }

void AtlasLoader::OnEnable() { engine::PictureAtlas::Wanted().Add(this, &AtlasLoader::RequestAtlas); }
void AtlasLoader::OnDisable() { engine::PictureAtlas::Wanted().Remove(this, &AtlasLoader::RequestAtlas); }

// The tag is ignored: the engine gets all waiting atlases, because it can use the others later.
void AtlasLoader::RequestAtlas(const std::string&, const engine::PictureAtlas::Delivery& deliver) {
    atlases->deliver = deliver;
    CheckWaitAtlasLoad();
}

}  // namespace Orvale
