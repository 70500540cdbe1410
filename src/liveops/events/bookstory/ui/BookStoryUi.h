/*
 * Declares how the story book plugs into the kit's shared UI and win screen. Both classes override
 * virtual hooks of kit base classes, so the kit drives the flow and the book supplies only what
 * differs: its paths, its screen, its reward pages, its texts and its win screen cards.
 * BookStoryUi also keeps a reference to the book's controller.
 */
#pragma once

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/kit/lasting/ui/LastingUi.h"
#include "liveops/events/kit/lasting/ui/LastingWinScreenWidgets.h"

namespace vellicor::bookstory {

class EventsBookStoryController;

// The screens of the story book: its own screen, which it checks before each opening, and the kit's banner and popups.
class BookStoryUi : public events::LastingUi {
public:
    explicit BookStoryUi(EventsBookStoryController& controller);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;
    // The default for animated is chosen by the static type of the caller's expression, so a call
    // through the base class takes the base's default, not this one.
    bool OpenFinishPopupLose(events::KitEvent& event, events::PopupRequest request, bool animated = true) override;
    events::SortingOverride SortingOfPopups(events::KitEvent& event) override;
    std::shared_ptr<events::EventActionSheetData> GetActionSheetData(uint32_t eventId) override;

private:
    // These overrides are private, yet the base can still call them through its own virtual
    // declarations.
    bool IsOwnScreen(const ui::IWindowController& window) const override;
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::vector<events::SliderPage> RewardPages(events::KitEvent& event) override;
    bool AroundPopup(events::KitEvent& event, events::CommonPopupSettings& settings) override;
    bool MayShowAlert() const override { return !IsPopupOnTop(); }
    std::string LoseText(events::KitEvent& event) const override;

    // Held by reference, so the controller must outlive this object.
    EventsBookStoryController& _book;
};

// The book's cards on the win screen, with a content for each mode.
class EventsBookStoryFeatureWinScreenWidgets : public events::LastingWinScreenWidgets {
public:
    using LastingWinScreenWidgets::LastingWinScreenWidgets;

private:
    bool MayShowWallet(events::KitEvent& event) const override;
    bool HasProgress(events::KitEvent& event) const override;
    // Only a last income of exactly zero counts as no progress.
    bool HasWalletProgress(events::KitEvent& event) const override { return event.Wallet().LastIncome() != 0; }
    std::shared_ptr<Template> ProgressFrame(events::KitEvent& event) const override;
    ui::cards::JexoWidgetContentDataPair ProgressCard(events::KitEvent& event) override;
};

}  // namespace vellicor::bookstory
