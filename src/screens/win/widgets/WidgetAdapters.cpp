/*
 * Passes data to the cards and runs the live event cards' own animations. Such an animation may be
 * preceded by scrolling the card into view, all in one sequence that is kept so it can be stopped
 * when the card goes away. The finish action first completes the wallets and then tells the
 * caller, also when there is nothing to play or the launch throws.
 */
#include "screens/win/widgets/WidgetAdapters.h"

#include "app/config/IConfigValueProvider.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "engine/tween/Sequence.h"
#include "screens/win/widgets/WinScreenWidgetsAnimationQueue.h"

namespace vellicor::screens {

namespace {
constexpr float ScrollAnimationDelay = 0.7f, ScrollAnimationDuration = 1.5f, StayAnimationDuration = 1;
}

void WidgetPairAdapter::InitializeInternal(int index) {
    // The index counts from 0 and the reported position from 1. It is set before the controller
    // receives the data.
    if (Data && Data->AnalyticsData) Data->AnalyticsData->WidgetPosition = index + 1;
    Controller->Initialize(Data);
}

EventCoreWidgetAdapter::EventCoreWidgetAdapter(const ui::cards::JexoWidgetDataPair& pair,
                                               WinScreenWidgetsAnimationQueue& widgetScroller, int priority,
                                               uint32_t eventId)
    : WidgetPairAdapter(pair, priority), _widgetScroller(&widgetScroller), _eventId(eventId) {}

bool EventCoreWidgetAdapter::IsNeedFocusOnAnimation() const {
    if (!Controller->IsNeedFocusForAnimation()) return false;
    auto config = ProjectContext::GetInstance<app::IConfigValueProvider>();
    return config->GetConfigValue<int>(app::ConfigValue::core_widget_autoscroll) == 1;
}

void EventCoreWidgetAdapter::PlayWidgetAnimation(Action onComplete, const Object* target) {
    // The screen's buttons wait for the wallets card, so it reports its end even if it has nothing to play.
    Action finish = [appearance = Ref<WidgetAppearance>(Appearance), onComplete = std::move(onComplete)] {
        if (appearance) appearance->CompleteWallets();
        Call(onComplete);
    };
    if (!Controller->HasAnimation()) return finish();

    const bool needsFocus = IsNeedFocusOnAnimation();
    auto sequence = Sequence::Make()->SetId(target)->SetLink(Controller);
    if (needsFocus) {
        auto scroll = [this] {
            _widgetScroller->ScrollToWidget(*Container()->GetRectangle(), ScrollAnimationDuration, {});
        };
        // With focus the card's animation starts after 0.7 + 1.5 = 2.2 seconds, when the scroll
        // has had its time.
        sequence->AppendInterval(ScrollAnimationDelay)
            ->AppendCallback(this, scroll)
            ->AppendInterval(ScrollAnimationDuration);
    }
    sequence->AppendCallback(this, [this, finish] {
        try {
            Controller->LaunchAnimation(finish);
        } catch (...) {
            // The caller waits for this action, so a failed launch must still finish.
            LogCurrentException();
            finish();
        }
    });
    if (needsFocus && Controller->GetWidgetAnimationType() == ui::cards::WidgetAnimationType::Isolated) {
        sequence->AppendInterval(StayAnimationDuration);
    }
    _focusSequence = sequence;
}

void EventCoreWidgetAdapter::OnWidgetTerminationRequest(const JexoId& id) {
    WidgetPairAdapter::OnWidgetTerminationRequest(id);
    // The base call has to come first, since it sets the Gone state. A sequence left running could
    // still scroll to the card or launch its animation.
    if (State == CardState::Gone) SafeKill(std::exchange(_focusSequence, nullptr));
}

}  // namespace vellicor::screens
