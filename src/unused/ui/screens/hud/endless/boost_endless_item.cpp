/*
 * Shows a kind of boost by its picture, looked up under the kind's name as text.
 */
#include "unused/ui/screens/hud/endless/boost_endless_item.h"

namespace Orvale {

DESCRIBE(BoostEndlessItem, _imgIcon, _iconDic)

void BoostEndlessItem::Init(BoostEndlessType type) {
    model = type;
    UpdateUI();
}

void BoostEndlessItem::UpdateUI() { _imgIcon->SetPicture(_iconDic[engine::ToText(model)]); }

}  // namespace Orvale
