/*
 * Gives the shop's windows and cards short ways to the economy, the sounds and the localization.
 * Each call looks its service up anew, so no reference is kept here between calls.
 */
#include "economy/ui/parts/ShopTools.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "core/di/ProjectContext.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::economy {

namespace {

presentation::LocalizationControllerBase& ShopLocalization() {
    return *Ref(presentation::LocalizationControllerBase::Instance());
}

}  // namespace

// Dereferences the instance unchecked, so it needs an economy to be there. Code that may run
// without one has TryGetEconomyController.
IapEconomyWrapper& Economy() {
    return *ProjectContext::GetInstance<IapEconomyWrapper>();
}

IapEconomyController* TryGetEconomyController() {
    const Ref<IapEconomyWrapper> economy = ProjectContext::TryGetInstance<IapEconomyWrapper>();
    // Also null if the economy has no controller. The caller doesn't own the result.
    return economy ? economy->Controller().get() : nullptr;
}

void PlayButtonClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

Action WithClickSound(Action action) {
    return [action = std::move(action)] {
        PlayButtonClick();
        Call(action);
    };
}

void PlayCoinsSound() {
    app::OptionalService<app::ISoundManager>().PlayClip("Coins");
}

std::string GroupedNumber(int value) {
    return ShopLocalization().NumberFormatter()->FormatNumber(value, "N0");
}

std::string TextOfKey(const std::string& key) {
    // An empty key gives an empty text without a lookup.
    return key.empty() ? "" : ShopLocalization().GetValueByKey(key);
}

std::string ForLabel(const std::string& text) {
    // Text in other languages passes through unchanged.
    return ShopLocalization().IsArabic() ? presentation::ArabicFixer::Fix(text, false, false, true, true) : text;
}

}  // namespace vellicor::economy
