#include "net/json_answer.h"

#include "engine/core/log.h"

namespace Orvale {

engine::Value ReadJsonAnswer(std::string_view body) {
    try {
        return engine::Value::ParseJson(body);
    } catch (const engine::Error& error) {
        engine::log::Warning("--> post: an answer can't be read: " + std::string(error.what()));
        return {};
    }
}

}  // namespace Orvale
