#include <string>

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace Orvale {

// For those who place things by hand: notes where its object stands, as a row of a table.
class CopyTransform : public engine::Component {
    DESCRIBED(engine::Component)

    void OnSceneStart() override {
        for (const engine::Vec3 v : {Object().LocalPosition(), Object().LocalAngles(), Object().LocalScale()})
            ThongSoTransform += engine::Format("{0}\t{1}\t{2}\t", v.x, v.y, v.z);
    }

    std::string ThongSoTransform;
};
DESCRIBE(CopyTransform, ThongSoTransform)

}  // namespace Orvale
