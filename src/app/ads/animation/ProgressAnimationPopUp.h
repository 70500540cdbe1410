/*
 * Declares a popup that shows an animated greeting for a set time and owes its opener a
 * completion. Open only stores the settings; PlayShow consumes them and starts the clock. If the
 * window is closed before that, AnswerAsClosed pays the completion instead, and whichever comes
 * first empties the stored settings.
 */
#pragma once

#include "app/ads/animation/AdSmileAnimation.h"
#include "engine/Routine.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::app {

struct ProgressAnimationPopUpSettings {
    // In seconds; it is both the length of the smile and the wait before OnComplete.
    float AnimationDurationSeconds = 0;
    Action OnComplete;
};

// Plays the smile with a congratulation. The player reads all congratulations before one comes again.
class ProgressAnimationsCollection : public Component {
public:
    // Keys are numbered from 1 to this count, so each number up to 14 needs its text, and raising
    // the count needs new texts.
    static constexpr int MaxCountOfGreetings = 14;

    static void Describe(auto& fields) {
        fields.template Class<ProgressAnimationsCollection, Component>();
        fields("smileAnimation", &ProgressAnimationsCollection::_smileAnimation);
    }

    void Play(float durationInSeconds) { _smileAnimation->Play(durationInSeconds, TakeGreetingKey()); }
    // Removes the key it returns from the shared list, so a call made just to look would use up a
    // greeting.
    static std::string TakeGreetingKey();

private:
    Ref<AdSmileAnimation> _smileAnimation;
};

// The popup before an interstitial. It takes no input, and closes itself when its time is over.
class ProgressAnimationPopUpViewController : public ui::AbstractWindowViewController,
                                             public ui::IOpen<ProgressAnimationPopUpSettings>,
                                             public ui::IOwesAnswer,
                                             public ui::IShowAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<ProgressAnimationPopUpViewController, ui::AbstractWindowViewController>();
        fields("animations", &ProgressAnimationPopUpViewController::_popupAnimationsCollection);
    }

    std::string ScreenId() const override { return "ads_animation_popup"; }
    void Open(ProgressAnimationPopUpSettings settings) override { _settings = std::move(settings); }
    // The settings are emptied before the completion runs, so a second call finds nothing left to
    // answer.
    void AnswerAsClosed() override { Call(std::exchange(_settings, {}).OnComplete); }
    void PlayShow(Action showLogic, Action onComplete) override;

protected:
    // Being subscribed would let the window take input, so it closes at that moment.
    void OnSubscribe() override { CloseItself(); }

private:
    Routine Run(ProgressAnimationPopUpSettings settings, Action onShown);
    // Can be reached from OnSubscribe and again from Run; it closes only a window that is still
    // open.
    void CloseItself();

    Ref<ProgressAnimationsCollection> _popupAnimationsCollection;
    ProgressAnimationPopUpSettings _settings;
};

}  // namespace vellicor::app
