/*
 * Looks up an event's texts in the localization shared by the controller's events, using the type
 * and event ids to tell them apart. Register adds a package's texts there and Unregister takes the
 * event's out again. Lookups run through Get, which applies the swaps and the fallback; Own puts
 * the type's prefix before the key first.
 */
#include "liveops/events/kit/EventTexts.h"

#include <fmt/format.h>

#include "liveops/events/kit/KitController.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "ui/controls/AmountFormatter.h"

namespace vellicor::events {

SubControllerLocalization& EventTexts::Localization() const {
    return *_event.Controller().Core().Localization;
}

void EventTexts::Register(EventPackageType package, const std::shared_ptr<presentation::ILocalizationFiles>& files) {
    const EventTypeInfo& type = _event.Info();
    const bool isBanner = package == EventPackageType::Banner;
    const std::string part = type.Texts.PartsByPackage ? EnumName(package) : isBanner ? "banner" : "";
    // With parts by package each gets its enumerator's name and priority 0. Otherwise the banner
    // is "banner" with 0, and any other package has an empty part with 1, which a failure report
    // calls "full".
    const int priority = type.Texts.PartsByPackage || isBanner ? 0 : 1;
    const bool isAdded = Localization().TryAddLocalizationEvent(
        Localization().CreateAdditionalProvider(type.Id, _event.EventId(), files, part, priority));
    if (isAdded || !type.Texts.ReportsFailure) return;
    type.ReportFailure("localization", ExceptionReason::no_data,
                       fmt::format("ev_{}_{}", _event.EventId(), part.empty() ? "full" : part),
                       "localization provider not added");
}

void EventTexts::SetSwaps(const LocalizationKeysSwapDictionary& swaps) {
    _swaps.clear();
    // emplace leaves an existing key alone, which is why the first of repeated keys counts.
    for (const auto& [key, value] : swaps.Items) _swaps.emplace(key, value);
}

void EventTexts::Unregister() {
    Localization().TryRemoveLocalizationEvent(_event.Info().Id, _event.EventId());
}

std::string EventTexts::Get(const std::string& key, TextOptions options) const {
    // Swaps are followed for one step: if A leads to B and B to C, asking for A gives the text of
    // B.
    const auto swap = options.Swap ? _swaps.find(key) : _swaps.end();
    return Localization().GetTranslation(swap == _swaps.end() ? key : swap->second, _event.Info().Id, _event.EventId(),
                                         options.Fix, options.General || _event.Info().Texts.AllFallBack);
}

std::string EventTexts::Own(const std::string& name, TextOptions options) const {
    return Get(name.starts_with('/') ? name.substr(1) : _event.Info().Texts.Prefix + name, options);
}

std::string EventTexts::Amount(int64_t amount, bool withPlus) const {
    // The formatter gets 32 bits, so an amount of 3000000000 is shown as 2147483647 instead of
    // wrapping to a negative one.
    const auto clamped = static_cast<int32_t>(std::clamp<int64_t>(amount, INT32_MIN, INT32_MAX));
    return ui::controls::AmountFormatter().GetCounterFormatted(clamped, Own("counter_mask", Mask), Own("counter_k"),
                                                               Own("counter_m"), withPlus);
}

bool EventTexts::IsArabic() const {
    return Localization().IsArabic();
}

std::string EventTexts::Fix(const std::string& text) const {
    return Localization().FixArabicIfNeeded(text);
}

std::string EventTexts::LockedPopupMask() const {
    // A target of 1 has a text of its own. Shaping is off because the result is a mask, to be
    // fixed once it is filled in.
    return OfCondition(_event.Gradual().Condition().TargetValue == 1 ? "popup_text_1lvl" : "popup_text", false);
}

std::string EventTexts::LockedWidgetProgressMask() const {
    return Unswapped(_event.Info().Texts.LockedWidgetMask, false);
}

std::string EventTexts::OfCondition(const std::string& name, bool fix) const {
    // For condition 3 and the name "widget_text" the key is the type's prefix and
    // "gradual_3_widget_text".
    return Unswapped(fmt::format("gradual_{}_{}", _event.Gradual().Condition().ConditionId, name), fix);
}

}  // namespace vellicor::events
