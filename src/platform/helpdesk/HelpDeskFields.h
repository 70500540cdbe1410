/*
 * Supplies the keys under which JexoZendesk files its ticket values, with Describe tying each one
 * to its name in the asset.
 */
#pragma once

#include "engine/assets/Asset.h"

namespace vellicor::platform {

// The ids that the custom ticket fields have in the help desk's account.
class HelpDeskFields : public Asset {
public:
    static constexpr const char* Shipped = "HelpDesk";

    static void Describe(auto& fields) {
        fields.template Class<HelpDeskFields, Asset>();
        fields("user", &HelpDeskFields::User);
        fields("abGroups", &HelpDeskFields::AbGroups);
        fields("installDate", &HelpDeskFields::InstallDate);
        fields("freeStorageBytes", &HelpDeskFields::FreeStorageBytes);
        fields("gameplayLanguage", &HelpDeskFields::GameplayLanguage);
        fields("rateUsFeedback", &HelpDeskFields::RateUsFeedback);
    }

    // Used as they stand by a plain HelpDeskFields. The ids must differ from each other:
    // JexoZendesk keeps one value per id, so a shared one would let the later value replace the
    // earlier.
    std::string User = "user", AbGroups = "groups", InstallDate = "installed", FreeStorageBytes = "storage",
                GameplayLanguage = "language", RateUsFeedback = "feedback";
};

}  // namespace vellicor::platform
