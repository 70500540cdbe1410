/*
 * Two popups share one view base, which holds the button, and one controller template, which holds
 * the settings. Open receives the settings with the callback that tells the caller about the
 * close, and AnswerAsClosed hands that callback out. The concrete controllers add nothing but a
 * view type and a screen id, so a change to the shared behaviour reaches both popups.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BrokenWindow.h"

// The two popups that end an event over the gallery. Only their button closes them.
namespace vellicor::retention {

struct EventEndPopupSettings {
    Action OnCloseClick;  // runs after the popup was told to close
};

class EventEndPopupView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventEndPopupView, AbstractWindowView>();
        fields("okButton", &EventEndPopupView::OkButton);
    }

    Ref<ui::JexoButton> OkButton;

private:
    void OnUnsubscribe() override { OkButton->UnsubscribeAll(); }
};

class TimeIsUpPopupView : public EventEndPopupView {
public:
    static void Describe(auto& fields) { fields.template Class<TimeIsUpPopupView, EventEndPopupView>(); }
};

// A family pops up, one after another, to cheer the player who has unlocked every special level.
class YouDidItPopupView : public EventEndPopupView {
public:
    static void Describe(auto& fields) {
        fields.template Class<YouDidItPopupView, EventEndPopupView>();
        fields("dog", &YouDidItPopupView::_dogImage);
        fields("boy", &YouDidItPopupView::_boyImage);
        fields("mom", &YouDidItPopupView::_momImage);
        fields("back", &YouDidItPopupView::_backImage);
        fields("circle", &YouDidItPopupView::_backCircleImage);
        fields("circleShadow", &YouDidItPopupView::_backCircleImageShadow);
    }

private:
    void ShowLogic(Action onComplete) override;
    void PopUp(Image& figure, float delay, Vec2 offset, float scale);

    Ref<Image> _dogImage, _boyImage, _momImage, _backImage, _backCircleImage, _backCircleImageShadow;
    Sequence::Pointer _illustration;
};

template <class View>
class EventEndPopupController : public ui::AbstractWindowController<View>,
                                public ui::IOpen<EventEndPopupSettings>,
                                public ui::IOwesAnswer {
public:
    void Open(EventEndPopupSettings settings) override;
    // The exchange empties the stored callback before it runs, so a second answer, even one made
    // from inside the callback, finds nothing left to call.
    void AnswerAsClosed() override { Call(std::exchange(_settings.OnCloseClick, {})); }

private:
    void OnSubscribe() override;
    void OnOkClick();

    EventEndPopupSettings _settings;
};

// The bodies of Open, OnSubscribe and OnOkClick are not in this header. These lines keep each
// including file from instantiating the template itself, so a controller for a further view needs
// its own explicit instantiation beside the definitions, or it will not link.
extern template class EventEndPopupController<TimeIsUpPopupView>;
extern template class EventEndPopupController<YouDidItPopupView>;

class TimeIsUpPopupController : public EventEndPopupController<TimeIsUpPopupView> {
public:
    std::string ScreenId() const override { return "special_level_time_is_up"; }
};

class YouDidItPopupController : public EventEndPopupController<YouDidItPopupView> {
public:
    std::string ScreenId() const override { return "special_level_you_did_it"; }
};

}  // namespace vellicor::retention
