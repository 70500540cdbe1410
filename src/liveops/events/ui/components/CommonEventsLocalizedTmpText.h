#pragma once

#include "engine/Routine.h"
#include "engine/text/Text.h"
#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::events {

// Shows one text of an event, or of the game if the event lacks it, and follows the language. Arabic comes in the order
// in which it is seen, so the label needs a LocalizedTmpFont. The template "events/text" has both.
class CommonEventsLocalizedTmpText : public Component, public IEventBound {
public:
    static void Describe(auto& fields) {
        using Self = CommonEventsLocalizedTmpText;
        fields.template Class<Self, Component>();
        fields("key", &Self::_key);
        fields("text", &Self::_textField);
        fields("needFixLinesOrder", &Self::_needFixLinesOrder);
        fields("useFrameDelayToFixLinesOrder", &Self::_useFrameDelayToFixLinesOrder);
    }

    Event<> Changed;  // after every update of the text

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;
    void SetNewKey(std::string newKey);
    virtual void UpdateLocalization();  // does nothing before the event is known

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override { _delayedFix.Stop(); }

private:
    static Routine DelayedFixLinesRoutine(Ref<Text> text);

    std::string _key;
    Ref<Text> _textField;                        // the node's own by default
    bool _needFixLinesOrder = false;             // for a text of several lines
    bool _useFrameDelayToFixLinesOrder = false;  // for one that gets its width from a layout
    uint32_t _eventType = 0, _eventId = 0;
    bool _isInitialized = false;
    std::string _lastLanguage;
    RoutineHandle _delayedFix;
};

// Puts the lines of a wrapped Arabic text in order. The label must have its final width.
void FixLinesIfArabic(Text& label);

}  // namespace vellicor::events
