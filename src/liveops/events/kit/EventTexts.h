#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::presentation {
class ILocalizationFiles;
}

namespace vellicor::events {

class KitEvent;
class SubControllerLocalization;

// Lets an event's package answer one text key with the text of another.
class LocalizationKeysSwapDictionary : public Asset {
public:
    struct Swap {
        std::string Key, Value;

        static void Describe(auto& fields) {
            fields.template Class<Swap>();
            fields("key", &Swap::Key);
            fields("value", &Swap::Value);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<LocalizationKeysSwapDictionary, Asset>();
        fields("items", &LocalizationKeysSwapDictionary::Items);
    }

    std::vector<Swap> Items;  // of a repeated key the first counts
};

struct TextOptions {
    bool Fix = true;       // Arabic is shaped for display. Leave it off for a mask, and Fix what is made of it
    bool General = false;  // the game's own text stands in for a missing one
    bool Swap = true;
};

// The texts of one event. A missing text is empty.
class EventTexts {
public:
    static constexpr TextOptions Mask{.Fix = false};

    explicit EventTexts(KitEvent& event) : _event(event) {}

    void Register(EventPackageType package, const std::shared_ptr<presentation::ILocalizationFiles>& files);
    void SetSwaps(const LocalizationKeysSwapDictionary& swaps);
    void Unregister();

    std::string Get(const std::string& key, TextOptions options = {}) const;
    // The same for a key that follows the type's prefix: "title" stands for "um_sort_title". Like a path, a name that
    // begins with a slash is complete: "/common_ok".
    std::string Own(const std::string& name, TextOptions options = {}) const;
    std::string Amount(int64_t amount, bool withPlus = false) const;  // as a counter shows it: "+1.5K"

    bool IsArabic() const;
    std::string Fix(const std::string& text) const;  // shapes a composed text if the language is Arabic

    // The texts of the locked event, for its first gradual condition. They are never swapped.
    std::string LockedPopupMask() const;  // {0} is the target
    std::string LockedPopupProgressMask() const { return Unswapped("gradual_popup_criterion_mask", false); }
    std::string LockedBannerProgressMask() const { return Unswapped("gradual_banner_criterion_mask", false); }
    std::string LockedWidgetTitle() const { return OfCondition("widget_text", true); }
    std::string LockedWidgetProgressMask() const;

private:
    SubControllerLocalization& Localization() const;
    std::string Unswapped(const std::string& name, bool fix) const { return Own(name, {.Fix = fix, .Swap = false}); }
    std::string OfCondition(const std::string& name, bool fix) const;

    KitEvent& _event;
    std::map<std::string, std::string> _swaps;
};

}  // namespace vellicor::events
