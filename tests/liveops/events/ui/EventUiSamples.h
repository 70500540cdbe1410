/*
 * Fills the events' shared popups and notices with fixed content, so that they can be shown
 * without a real event. One settings template serves several popup types: it sets the common
 * fields first and then adds, at compile time, the parts that fit the settings type. The step
 * notice is fed from a queue of points that its user fills. Assets and the base sorting are asked
 * from the running game, so the game has to be up before the samples are made.
 */
#pragma once

#include <deque>

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/kit/ui/StepNotice.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "liveops/events/ui/popups/CommonPagedPopups.h"
#include "liveops/events/ui/popups/CommonPromoPopups.h"
#include "ui/controls/CountdownFormatter.h"

// What the tests and the tour of the events' shared screens fill them with. It belongs to no real type of event.
namespace vellicor::tests {

inline constexpr uint32_t SampleType = 900, SampleId = 5;

inline events::SubControllerUi& EventsUi() {
    return events::EventsController::Instance()->Ui();
}

template <class T = Template>
std::shared_ptr<T> ShippedAsset(const std::string& name) {
    return App().GetAssets().Get<T>(name);
}

inline events::CommonUiTimerSettings SampleTimer() {
    // The end is counted from the moment of the call, so settings made later also run out later.
    return {DateTime::Now() + TimeSpan(53, 30, 0), ui::CountdownFormatter::KeysOf("um_timer_")};
}

template <class Settings>
Settings SampleSettings() {
    Settings settings;
    settings.EventType = SampleType;
    settings.Meta = {SampleId, "sample", "1.0"};
    settings.Sorting = EventsUi().GetOverrideSettings().Plus(110);
    settings.LocalizedTitle = "Gift Week";
    // True for the message settings themselves and for types derived from them.
    if constexpr (std::is_base_of_v<events::CommonMessageSettings, Settings>) {
        settings.LocalizedText = "Finish pictures to open a present every day.";
        settings.PopupContentTemplate = ShippedAsset("ui/mockups/event-content");
    }
    if constexpr (std::is_base_of_v<events::CommonPromoPopupSettings, Settings>) {
        settings.LocalizedPlayButton = "Play";
        settings.LocalizedOkButton = "Later";
        settings.TimerSettings = SampleTimer();
    }
    // An exact match, unlike the two checks above: a type derived from the paged settings would
    // not get these texts.
    if constexpr (std::is_same_v<events::CommonPagedPopupSettings, Settings>) {
        settings.LocalizedButtonNext = "Next";
        settings.LocalizedButtonDone = "Done";
        settings.Translator = [](const std::string&) { return "This is yours now."; };
    }
    return settings;
}

class SampleStepNotice : public events::StepNotice {
public:
    static void Describe(auto& fields) { fields.template Class<SampleStepNotice, events::StepNotice>(); }

    std::deque<uint32_t> Points;  // of the steps that wait

    static SampleStepNotice* AddTo(Node& node) {
        auto* notice = node.Add<SampleStepNotice>();
        notice->ViewTemplate = ShippedAsset("events/step-notice");
        return notice;
    }

private:
    std::optional<events::NoticedStep> TakeNextStep() override {
        // An empty queue means that no step waits. Otherwise the oldest entry leaves the queue, so
        // each is shown once; with 7 in front, Reached begins with "7 pieces".
        if (Points.empty()) return std::nullopt;
        const uint32_t points = Points.front();
        Points.pop_front();
        return {{.EventType = SampleType,
                 .EventId = SampleId,
                 .Icon = ShippedAsset<Sprite>("ui/banner-gift"),
                 .Message = MessageText("{0} pieces placed", points, false, {}),
                 .Reached = {std::to_string(points) + " pieces", "2 of 5 presents"},
                 .Next = {"0 of 40 pieces", "3 of 5 presents"}}};
    }
};

}  // namespace vellicor::tests
