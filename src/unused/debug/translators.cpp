/*
 * Translates texts through two web services, each behind a shared instance that takes its host
 * from the environment. The base class sends one request for each language and joins the answers
 * in state that the handlers share. The chat service is asked by a JSON message, the other by the
 * address alone. Both turn a failed request or an unreadable answer into a call of onError, so
 * that each request ends in one handler.
 */
#include "unused/debug/translators.h"

#include <cstdlib>
#include <memory>

#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/value.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::Value, engine::WebRequest;

namespace {

std::string SettingOfEnvironment(const char* name) {
    // getenv gives null for a variable that is not set, and a string must not be built from null;
    // such a setting becomes empty.
    const char* const value = std::getenv(name);
    return value ? value : "";
}

// Prefers the request's own error text; without one the status stands in, so a plain 404 reads
// "404".
std::string FailureOf(const WebRequest& request) {
    return request.Error().empty() ? std::to_string(request.Status()) : request.Error();
}

Value ChatMessage(std::string_view role, const std::string& content) {
    Value message;
    message["role"] = role;
    message["content"] = content;
    return message;
}

}  // namespace

void ITranslator::LocalizeTextWithParallel(const std::string& text, const Texts& targetLanguages,
                                           const Texts& languageNames,
                                           std::function<void(const Texts&)> onDone, OnText onError) {
    engine::log::Info("--> LocalizeText: start localize...");
    // Outlives this method, as each handler holds a share of it until its request has ended.
    struct Joined {
        Texts answers;
        std::size_t left;
        bool hasFailed = false;
    };
    const auto joined =
        std::make_shared<Joined>(Joined{Texts(targetLanguages.size()), targetLanguages.size()});
    // Without languages no answer would ever bring the count down to zero, so the empty result is
    // given here.
    if (targetLanguages.empty()) onDone({});
    for (std::size_t i = 0; i < targetLanguages.size(); ++i) {
        const auto take = [=](const std::string& answer) {
            // The slot is fixed by the language's index, so answers may arrive in another order
            // than they were asked for.
            joined->answers[i] = answer;
            if (--joined->left == 0) onDone(joined->answers);
        };
        // Passes on the first error alone: exchange gives back the old flag, which is true from
        // the second failure on. A failed language never lowers the count, so onDone cannot follow
        // an error.
        const auto fail = [=](const std::string& error) {
            if (!std::exchange(joined->hasFailed, true)) onError(error);
        };
        // The list of names may be shorter than that of languages; the rest get an empty name.
        TranslateText(text, targetLanguages[i], i < languageNames.size() ? languageNames[i] : "", take, fail);
    }
}

// ---- By chat

ChatGPTTranslator::ChatGPTTranslator() : apiKey(SettingOfEnvironment("ORVALE_CHAT_KEY")) {
    host = SettingOfEnvironment("ORVALE_CHAT_HOST");
}

ChatGPTTranslator& ChatGPTTranslator::Instance() {
    static engine::PerRun<ChatGPTTranslator> shared;
    return *shared;
}

void ChatGPTTranslator::TranslateText(const std::string& text, const std::string& targetLanguage,
                                      const std::string& languageName, OnText onDone, OnText onError) {
    const std::string instruction = "You are a translator. Translate exactly into " + languageName +
                                    " (its code is " + targetLanguage +
                                    "). Answer with the translated sentence only, without explanations.";
    // The instruction goes in as the system's message and the text as the user's, which keeps the
    // two apart.
    Value chat;
    chat["model"] = model;
    chat["messages"] = Value::List{ChatMessage("system", instruction), ChatMessage("user", text)};
    const engine::WebQuery query{
        host + "/v1/chat/completions",
        "POST",
        {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + apiKey}},
        chat.ToJson()};
    engine::WebRequests::Send(query, [=](const WebRequest& request) {
        if (!request.Succeeded()) return onError(FailureOf(request));
        std::string answer;
        // A missing choice or a wrong kind of value ends here too, not just broken JSON. onDone is
        // called after the block, so that an exception of its own is not taken for a parse error.
        try {
            answer = engine::Trim(
                Value::ParseJson(request.Body())["choices"].AsList().at(0)["message"]["content"].AsText());
        } catch (const std::exception&) {
            return onError("Parse error: " + request.Body());
        }
        onDone(answer);
    });
}

// ---- By address

GoogleTranslator::GoogleTranslator() { host = SettingOfEnvironment("ORVALE_TRANSLATE_HOST"); }

GoogleTranslator& GoogleTranslator::Instance() {
    static engine::PerRun<GoogleTranslator> shared;
    return *shared;
}

void GoogleTranslator::TranslateText(const std::string& text, const std::string& targetLanguage,
                                     const std::string&, OnText onDone, OnText onError) {
    // Language and text are escaped, since a space or an & in them would break up the query.
    const std::string url =
        engine::Format("{0}/translate_a/single?client=gtx&sl=auto&tl={1}&dt=t&q={2}", host,
                       engine::EscapeForUrl(targetLanguage), engine::EscapeForUrl(text));
    engine::WebRequests::Send({url}, [=](const WebRequest& request) {
        if (!request.Succeeded()) {
            engine::log::Error(engine::Format("HTTP Error {0}: {1}", request.Status(), FailureOf(request)));
            return onError("HTTP Error: " + FailureOf(request));
        }
        std::string answer;
        try {
            // Takes the first entry three lists deep: [[["Hallo","Hello"]]] gives "Hallo".
            answer = Value::ParseJson(request.Body()).AsList().at(0).AsList().at(0).AsList().at(0).AsText();
        } catch (const std::exception& error) {
            return onError(std::string("Parse error: ") + error.what());
        }
        engine::log::Info("--> LocalizeText: " + targetLanguage + " → " + answer);
        onDone(answer);
    });
}

}  // namespace Orvale
