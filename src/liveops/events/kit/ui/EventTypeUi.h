#pragma once

#include "liveops/events/core/common/CommonEventScreenOpener.h"
#include "liveops/events/kit/IEventScreens.h"
#include "liveops/events/kit/KitEvent.h"
#include "liveops/events/kit/ui/EventUiAssets.h"
#include "liveops/events/kit/ui/EventUiRules.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "liveops/events/ui/popups/CommonPagedPopups.h"
#include "liveops/events/ui/popups/CommonPromoPopups.h"

namespace vellicor::events {

class KitController;

// The screens of one type of event: it opens the event's own screen, and fills the common popups and alerts with the
// event's texts, art and sounds. A type derives from it, hands it its rules, says where its packages keep things, and
// opens its screen; watersort/ui/WaterSortUi.h is the example.
//
// Whatever opens something returns false if that failed, usually since an asset is missing. It calls no callback then.
class EventTypeUi : public Object, public IEventScreens {
public:
    // The rules must outlive it.
    EventTypeUi(KitController& controller, const EventUiRules& rules) : _controller(controller), _rules(rules) {}

    // These let a component that a template has created find its event and that event's screens.
    static std::shared_ptr<KitEvent> FindEvent(uint32_t eventType, uint32_t eventId);  // may return null
    static EventTypeUi& Of(const KitEvent& event);

    KitController& Controller() const { return _controller; }
    const EventUiRules& Rules() const { return _rules; }
    SubControllerUi& Ui() const;

    // ---- Assets ----

    virtual EventUiPaths Paths(const KitEvent& event) const = 0;
    template <class T>
    std::shared_ptr<T> Resource(const KitEvent& event, std::string EventUiPaths::*path) const {
        return event.Load<T>(EventPackageType::Resources, Paths(event).*path);
    }
    std::shared_ptr<Template> BannerView(KitEvent& event) override;
    std::shared_ptr<Sprite> AppIcon(const KitEvent& event) const;  // null stands for the game's own

    // ---- The event's screen ----

    bool TryOpenEventScreen(KitEvent& event, const std::string& placement) override;
    bool TryOpenEventScreenFromWidget(KitEvent& event);
    bool TryOpenEventScreenFromPreWin(KitEvent& event, Action onDone);  // without the opener and its checks
    bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) override;
    void OpenStartScreen() override { Ui().OpenStartScreen(); }

    // ---- Popups ----

    void OfferPopups() override { Ui().RequestShowPopup(); }
    bool TryShowPopup(Action onPopupClosed) override;
    bool TryShowPopupOnWinScreen(Action onPopupClosed) override;
    bool OpenPopup(KitEvent& event, EventPopup popup, PopupRequest request) override;

    bool OpenTutorial(KitEvent& event, int index, Action onClosed, bool animated = true);
    bool OpenTutorialAt(KitEvent& event, const std::string& pagesPath, int index, Action onClosed,
                        bool animated = true);
    virtual bool OpenPromoPopup(KitEvent& event, PopupRequest request, bool animated = true);
    virtual bool OpenFinishPopupLose(KitEvent& event, PopupRequest request, bool animated = true);
    bool OpenRewardPopup(KitEvent& event, PopupRequest request, bool animated = true, int startIndex = 0);
    bool OpenRewardPopup(KitEvent& event, std::vector<SliderPage> pages, PopupRequest request, bool animated = true,
                         int startIndex = 0);
    bool OpenGetMorePopup(KitEvent& event) { return OpenGetMorePopup(event, _rules.GetMore.Placement); }
    bool OpenGetMorePopup(KitEvent& event, const std::string& placement);
    bool TryOpenGradualLaunchLockedPopup(KitEvent& event, PopupRequest request);
    bool ShowAlert(KitEvent& event, const CommonEventScreenOpener::Alert& alert);

    void Close(KitEvent& event, EventWindow window) override;
    SortingOverride SortingOfPopups(KitEvent& event) override;

    // ---- For the game's own screens ----

    void WithdrawWidget(KitEvent& event) override { Ui().OnTerminateWidgetRequest(event.GetJexoId()); }
    std::string GetEventTitle(uint32_t eventId) override;
    std::shared_ptr<EventActionSheetData> GetActionSheetData(uint32_t eventId) override;

protected:
    struct ScreenRequest {
        std::string Placement;
        bool IsFromWinScreen = false;
        Action OnAnimationDone;
    };

    struct NeededColor {
        const char* Key;   // after the type's prefix
        const char* Name;  // for the report if it is missing; if it is empty, the whole key serves
        Color& Value;
    };

    // ---- Hooks ----

    virtual bool MayOpen(const KitEvent& event) const { return true; }  // besides the checks of the event's opener
    virtual bool OpenScreen(KitEvent& event, const ScreenRequest& request) = 0;
    virtual void CloseScreen(EventWindow window) = 0;              // the screen or the leaderboard
    virtual std::vector<SliderPage> RewardPages(KitEvent& event);  // by default, the page of its one award
    // Sees the settings of every popup before it opens, and may wrap their callbacks. False keeps the popup closed.
    virtual bool AroundPopup(KitEvent& event, CommonPopupSettings& settings) { return true; }
    virtual bool MayShowAlert() const { return true; }
    virtual std::shared_ptr<Sprite> DefaultAppIcon() const { return nullptr; }
    virtual std::string LoseText(KitEvent& event) const { return PopupText(event, _rules.Texts.LoseText); }
    // Returns null if the locked popup can't open.
    virtual std::shared_ptr<EventPopupScriptableData> LockedPopupArt(KitEvent& event) const {
        return Resource<EventPopupScriptableData>(event, &EventUiPaths::LockedPopup);
    }

    // ---- Helpers ----

    std::string PopupText(KitEvent& event, const std::string& name) const;  // the name follows the type's prefix
    // Returns what all popups of the event have in common, under the event's title.
    template <class Settings>
    Settings NewSettings(KitEvent& event, std::string screenId, int sortingStep, PopupRequest request) {
        Settings settings;
        static_cast<CommonPopupSettings&>(settings) =
            CommonSettings(event, std::move(screenId), sortingStep, std::move(request));
        return settings;
    }

    template <class Popup, class Settings>
    bool Open(KitEvent& event, Settings settings, bool animated) {
        MakeCurrent(event);
        return AroundPopup(event, settings) && Ui().OpenCommon<Popup>(std::move(settings), animated);
    }

    CommonPromoPopupSettings PromoSettings(KitEvent& event, PopupRequest request);  // all but the content
    // The award comes first, if its page has data, and each reward has a page of its own.
    std::vector<SliderPage> PagesOfRewards(KitEvent& event, const std::vector<EventsReward>& rewards,
                                           std::any award) const;
    // Reads these colours from the event's theme. Returns the names of those that it lacks; they keep their values.
    std::vector<std::string> MissingColors(const KitEvent& event, std::initializer_list<NeededColor> colors) const;
    // The same, but it reports them, and returns false if there are any.
    bool ReadColors(KitEvent& event, const std::string& what, std::initializer_list<NeededColor> colors) const;

    void MakeCurrent(const KitEvent& event) const { Ui().SetCurrent(event.Info().Id, event.EventId()); }
    bool TryOpenThroughOpener(KitEvent& event, const std::string& placement, bool isFromWinScreen);

private:
    CommonPopupSettings CommonSettings(KitEvent& event, std::string screenId, int sortingStep, PopupRequest request);
    struct PageTexts {
        const std::string &Title, &Next, &Ok;
    };
    void FillPages(KitEvent& event, CommonPagedPopupSettings& settings, const PageTexts& names, int startIndex) const;

    KitController& _controller;
    const EventUiRules& _rules;
};

}  // namespace vellicor::events
