#pragma once

#include "engine/drawing/Sprite.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "ui/windows/core/IWindowsManager.h"
#include "ui/windows/popups/JexoSliderPopupData.h"

// The popups that use the game's slider popup. A wrapper is only needed for the call of Show, which returns false if
// the bundle lacks the popup's content or the window doesn't open.
namespace vellicor::tournaments {

class TournamentEvent;
class TournamentsController;
class TournamentsResourceLoader;

class TournamentsUiPopupWrapper {
public:
    explicit TournamentsUiPopupWrapper(TournamentsController& controller);  // it must have a current tournament

protected:
    ScreenReport ReportOf(ScreenReport::PopupType screen) const;
    ui::JexoSliderPageData PicturePage(std::string textKey, std::shared_ptr<engine::Sprite> picture, Vec2 size,
                                       float height) const;
    bool Open(ui::IWindowsManager& wm, ui::JexoSliderPopupData data) const;

    TournamentsController& _controller;
    TournamentsResourceLoader& _resourceLoader;
    const std::shared_ptr<TournamentEvent> _tournament;
};

// A page for each trophy that the player has won.
class TournamentsUiPopupWrapperAwards : public TournamentsUiPopupWrapper {
public:
    using TournamentsUiPopupWrapper::TournamentsUiPopupWrapper;
    bool Show(ui::IWindowsManager& wm, const std::vector<uint32_t>& awardsList, Action onClosed) const;
};

// The finish without a prize. Closing it ends the tournament.
class TournamentsUiPopupWrapperFinishSimple : public TournamentsUiPopupWrapper {
public:
    using TournamentsUiPopupWrapper::TournamentsUiPopupWrapper;
    bool Show(ui::IWindowsManager& wm, bool isLocked, Action onClosed) const;
};

// It calls back when the button is pressed, before the popup closes.
class TournamentsUiPopupWrapperCalibrationFinished : public TournamentsUiPopupWrapper {
public:
    using TournamentsUiPopupWrapper::TournamentsUiPopupWrapper;
    bool Show(ui::IWindowsManager& wm, Action onClosed) const;
};

class TournamentsUiPopupWrapperTutorial : public TournamentsUiPopupWrapper {
public:
    using TournamentsUiPopupWrapper::TournamentsUiPopupWrapper;
    bool Show(ui::IWindowsManager& wm, int initialPageIndex) const;
};

}  // namespace vellicor::tournaments
