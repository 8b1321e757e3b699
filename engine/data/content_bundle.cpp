#include "engine/data/content_bundle.h"

#include "engine/data/resources.h"
#include "engine/text/text.h"

namespace engine {

std::shared_ptr<const ContentBundle> ContentBundle::BuiltIn(const std::string& name) {
    const std::string folder = "bundles/" + name.substr(0, name.find('.')) + "/";
    Texts texts;
    for (const std::string& path : Resources::TextsBelow(folder)) {
        const std::string asset = Split(std::string_view(path).substr(folder.size()), "/").front();
        std::string part = Resources::Text(path).value_or("");
        if (!part.ends_with('\n')) part += '\n';
        std::string& text = texts[asset];
        text += text.empty() ? part : part.substr(part.find('\n') + 1);
    }
    return std::make_shared<ContentBundle>(name, std::move(texts));
}

}  // namespace engine
