/*
 * Ties the saved affirmation record, the win handler and the gallery's popups together through one
 * controller. Initialize registers the handler for wins, while the popup provider asks whether a
 * greeting is due and only then has the controller open it. The stored indexes and the greeting
 * date live in one data controller, which Data() also hands out to callers.
 */
#pragma once

#include <string>

#include "game/modifiers/LevelDataProvider.h"
#include "retention/streak/WinHandlers.h"
#include "savedata/records/AffirmationDataContainer.h"
#include "screens/main/MainScreenPopupsProvider.h"

namespace vellicor::presentation {
class ILocalizationController;
}

namespace vellicor::retention {

// Remembers which texts come next, and when the player was last greeted. Every setter saves the record.
class AffirmationDataController
    : public savedata::StoredDataController<savedata::AffirmationDataContainer, savedata::AffirmationDataWrapper> {
public:
    explicit AffirmationDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    // Both indexes count from 0 and are returned as stored, without a range check. The controller
    // treats a bad one as the first text.
    int GreetingAffirmationIndex() { return Data().GreetingAffirmationIndex; }
    int GsScreenAffirmationIndex() { return Data().GsScreenAffirmationIndex; }
    DateTime GreetingAffirmationLastShowTime() { return Data().GreetingAffirmationLastShowTime(); }
    void SetGreetingAffirmationIndex(int index);
    void SetGsScreenAffirmationIndex(int index);
    void SetGreetingAffirmationLastShowTime(DateTime time);
};

// Deals out kind words in turn: an overlay under each newly won picture, and a greeting in the gallery once a day.
class AffirmationController : public Object {
public:
    // The localization needs a text for each number from 1 up to these counts. Raising a count
    // without adding texts would ask for keys that have no entry.
    static constexpr int GreetingAffirmationsCount = 33, GsScreenAffirmationsCount = 50;

    AffirmationController(int mode, Ref<presentation::ILocalizationController> localization,
                          std::shared_ptr<game::LevelDataProvider> level, savedata::SaveDataStorage& storage);

    // Call it once: a second call would register another handler beside the first.
    void Initialize(game::GroupWinCallbackResolver& callbackResolver);
    AffirmationDataController& Data() const { return *_data; }
    // Null until Initialize has run.
    const std::shared_ptr<AffirmationWinHandler>& WinHandler() const { return _winHandler; }

    bool NeedToShowGsAffirmation() const;
    app::OptionalObjectType OverlayType() const;
    std::string GetGsAffirmationTextLocalized(int index) const;
    // Call this after the text has been fetched, or that text is skipped.
    void IncreaseGsAffirmationIndex();

    bool NeedToShowGreetingPopup() const;
    // Doesn't check whether a greeting is due; the caller asks NeedToShowGreetingPopup first.
    // Closing the window moves the index on, so the caller mustn't do it as well.
    screens::ModulesPopupResult OpenGreetingPopup(ui::IWindowsManager& windows, const Action& onClosed);
    std::string GetGreetingAffirmationTextLocalized(int index) const;
    void IncreaseGreetingAffirmationIndex();

private:
    // Chooses the overlay only. The texts and the greeting don't depend on it.
    const int _mode;
    Ref<presentation::ILocalizationController> _localization;
    std::shared_ptr<game::LevelDataProvider> _level;
    std::shared_ptr<AffirmationDataController> _data;
    std::shared_ptr<AffirmationWinHandler> _winHandler;
};

// Keeps no state of its own, so it can be tried repeatedly: once a greeting has opened, the saved
// date turns down further tries that day.
class AffirmationMainScreenPopupProvider : public Object, public screens::IPopupProvider {
public:
    explicit AffirmationMainScreenPopupProvider(AffirmationController& controller) : _controller(&controller) {}

    screens::ModulesPopupResult TryShowPopup(ui::IWindowsManager& windows, const Action& onClosed) override {
        if (!_controller->NeedToShowGreetingPopup()) return {};
        return _controller->OpenGreetingPopup(windows, onClosed);
    }

private:
    Ref<AffirmationController> _controller;
};

}  // namespace vellicor::retention
