#include "liveops/tournaments/controls/TournamentsTextUtils.h"

#include "engine/text/Text.h"
#include "engine/text/Utf8.h"

namespace vellicor::tournaments {

namespace {

// No row is wide enough for more, so a huge name from a server is never measured as a whole.
constexpr size_t MostNameCharacters = 200;

}  // namespace

float TournamentsTextUtils::GetTextWidth(const Text* label, std::string_view text) {
    return label && !text.empty() ? label->PreferredSizeOf(text).x : 0;
}

std::string TournamentsTextUtils::GetTrunkedUsername(std::string_view text, std::string_view postfix, float maxWidth,
                                                     const Text* label) {
    std::u32string characters;
    while (!text.empty() && characters.size() < MostNameCharacters) characters += TakeCharacter(text);
    const auto start = [&](size_t count) { return EncodeUtf8(std::u32string_view(characters).substr(0, count)); };
    if (text.empty() && GetTextWidth(label, start(characters.size())) <= maxWidth) return start(characters.size());

    size_t fitting = 0, tooMany = characters.size();
    while (tooMany - fitting > 1) {
        const size_t count = (fitting + tooMany) / 2;
        (GetTextWidth(label, start(count).append(postfix)) < maxWidth ? fitting : tooMany) = count;
    }
    return start(fitting).append(postfix);
}

bool TournamentsTextUtils::CheckMaskArguments(std::string_view input, int argsCount) {
    for (int index = 0; index < argsCount; ++index) {
        if (input.find("{" + std::to_string(index) + "}") == input.npos) return false;
    }
    return true;
}

}  // namespace vellicor::tournaments
