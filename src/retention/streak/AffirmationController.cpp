/*
 * Picks the next affirmation for two places, the overlay after a win and the greeting in the
 * gallery, and keeps a saved index for each. Indexes are stored from 0 while the localization keys
 * count from 1, and AffirmationNumber turns one into the other. Reading a text and moving its
 * index on are separate steps, so a text repeats until its index is increased. The greeting also
 * depends on the date in the record, which is written only once the window has opened.
 */
#include "retention/streak/AffirmationController.h"

#include <fmt/format.h>

#include "core/time/ETime.h"
#include "levels/model/LevelModel.h"
#include "presentation/localization/ILocalizationController.h"
#include "retention/streak/AffirmationGreetingPopup.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::retention {

namespace {

// Returns the number of a text, from 1. A stored index may be anything; one that is out of range counts as the first.
int AffirmationNumber(int index, int count) {
    // With a count of 50, index 0 gives 1 and index 49 gives 50, while -1 and 50 both give 1.
    return index >= 0 && index < count ? index + 1 : 1;
}

}  // namespace

void AffirmationDataController::SetGreetingAffirmationIndex(int index) {
    Data().GreetingAffirmationIndex = index;
    Save();
}

void AffirmationDataController::SetGsScreenAffirmationIndex(int index) {
    Data().GsScreenAffirmationIndex = index;
    Save();
}

void AffirmationDataController::SetGreetingAffirmationLastShowTime(DateTime time) {
    Data().SetGreetingAffirmationLastShowTime(time);
    Save();
}

AffirmationController::AffirmationController(int mode, Ref<presentation::ILocalizationController> localization,
                                             std::shared_ptr<game::LevelDataProvider> level,
                                             savedata::SaveDataStorage& storage)
    : _mode(mode),
      _localization(std::move(localization)),
      _level(std::move(level)),
      _data(std::make_shared<AffirmationDataController>(storage)) {}

void AffirmationController::Initialize(game::GroupWinCallbackResolver& callbackResolver) {
    _winHandler = std::make_shared<AffirmationWinHandler>(*this);
    callbackResolver.AddWinHandler(AffirmationPriority, _winHandler);
}

// ---- Under the picture ----

bool AffirmationController::NeedToShowGsAffirmation() const {
    // The level is tested first because there may be none in play, and the second half
    // dereferences it.
    return _level->CurrentLevelModel() && IsNewWin(*_level->CurrentLevelModel()->Data);
}

app::OptionalObjectType AffirmationController::OverlayType() const {
    using enum app::OptionalObjectType;
    // Any mode other than 2 or 3 falls back to the first overlay.
    return _mode == 3 ? Affirmation3 : _mode == 2 ? Affirmation2 : Affirmation1;
}

std::string AffirmationController::GetGsAffirmationTextLocalized(int index) const {
    const int number = AffirmationNumber(index, GsScreenAffirmationsCount);
    return _localization->GetValueByKey(fmt::format("overlay_affirmation_{}", number));
}

void AffirmationController::IncreaseGsAffirmationIndex() {
    const int shown = AffirmationNumber(_data->GsScreenAffirmationIndex(), GsScreenAffirmationsCount);
    // The number just shown, counted from 1, is also the index of the next text, counted from 0.
    // Index 0 shows text 1 and stores 1; index 49 shows text 50 and stores 0, which starts the
    // round again. A stored 70 was shown as text 1, so it is repaired to 1.
    _data->SetGsScreenAffirmationIndex(shown % GsScreenAffirmationsCount);
}

// ---- In the gallery ----

bool AffirmationController::NeedToShowGreetingPopup() const {
    // The record can't hold a date before 1970, which a device without its time shows, and would greet for ever.
    const DateTime now = core::FromUnixTimestamp(core::ToUnixTimestamp(core::ETime::Now()));
    // Calendar dates are compared, not elapsed hours: a greeting at 23:50 can be followed by
    // another at 00:10. Any difference counts, so a clock that is set back a day greets again.
    return now.Date() != _data->GreetingAffirmationLastShowTime().Date();
}

screens::ModulesPopupResult AffirmationController::OpenGreetingPopup(ui::IWindowsManager& windows,
                                                                     const Action& onClosed) {
    AffirmationGreetingPopupSettings settings;
    settings.GreetingText = GetGreetingAffirmationTextLocalized(_data->GreetingAffirmationIndex());
    // The callback holds the controller itself, so it can still move the index on when the window
    // closes much later. If it never runs, the next greeting repeats the same text.
    settings.OnClose = [self = Shared(this), onClosed] {
        Call(onClosed);
        self->IncreaseGreetingAffirmationIndex();
    };
    // A window that didn't open leaves the date alone, so the greeting stays due and can be tried
    // again the same day.
    if (!windows.Open<AffirmationGreetingPopupController>(std::move(settings), true)) return {};
    _data->SetGreetingAffirmationLastShowTime(core::ETime::Now());
    return {.Shown = true, .CanShowCrossPromo = false};
}

std::string AffirmationController::GetGreetingAffirmationTextLocalized(int index) const {
    const int number = AffirmationNumber(index, GreetingAffirmationsCount);
    return _localization->GetValueByKey(fmt::format("greeting_affirmation_{}", number));
}

void AffirmationController::IncreaseGreetingAffirmationIndex() {
    const int shown = AffirmationNumber(_data->GreetingAffirmationIndex(), GreetingAffirmationsCount);
    _data->SetGreetingAffirmationIndex(shown % GreetingAffirmationsCount);
}

}  // namespace vellicor::retention
