#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/net/web_request.h"

namespace Orvale {

// Machine translation of one text into several languages at once.
class ITranslator {
public:
    using Texts = std::vector<std::string>;
    using OnText = std::function<void(const std::string&)>;
    virtual ~ITranslator() = default;

    // One of the two handlers is called, once. The translations come in the order of the languages.
    void LocalizeTextWithParallel(const std::string& text, const Texts& targetLanguages,
                                  const Texts& languageNames, std::function<void(const Texts&)> onDone,
                                  OnText onError);
    virtual void TranslateText(const std::string& text, const std::string& targetLanguage,
                               const std::string& languageName, OnText onDone, OnText onError) = 0;

    std::string host;  // with its scheme; none is built in
};

// Its host is ORVALE_CHAT_HOST of the environment, its key ORVALE_CHAT_KEY.
class ChatGPTTranslator final : public ITranslator {
public:
    static ChatGPTTranslator& Instance();
    ChatGPTTranslator();
    void TranslateText(const std::string& text, const std::string& targetLanguage,
                       const std::string& languageName, OnText onDone, OnText onError) override;

    std::string apiKey, model = "gpt-4o-mini";
};

// Its host is ORVALE_TRANSLATE_HOST.
class GoogleTranslator final : public ITranslator {
public:
    static GoogleTranslator& Instance();
    GoogleTranslator();
    void TranslateText(const std::string& text, const std::string& targetLanguage,
                       const std::string& languageName, OnText onDone, OnText onError) override;
};

}  // namespace Orvale
