#pragma once

#include <map>
#include <string>
#include <vector>

#include "net/kiv/KivWriter.h"
#include "presentation/localization/marlo/MarloRecords.h"

namespace vellicor::presentation {

struct MarloLanguage {
    std::vector<std::string> Codes;
    std::map<std::string, std::string> Texts;
};

// Adds the records of a Marlo package to a Kiv package, which may hold other resources too. The first language is the
// default. Throws std::invalid_argument without a language, and if two keys have the same hash in hash mode.
void AddMarloTexts(net::KivWriter& package, const std::vector<MarloLanguage>& languages, MarloKeyMode keyMode);

}  // namespace vellicor::presentation
