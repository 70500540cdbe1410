#pragma once

#include "screens/win/widgets/WinScreenWidgetAdapterBase.h"

namespace vellicor::screens {

class WinScreenWidgetsAnimationQueue;

// Today's goals. The card asks its module for everything itself.
class TdgWidgetAdapter : public WinScreenWidgetAdapterBase {
public:
    using WinScreenWidgetAdapterBase::WinScreenWidgetAdapterBase;
    std::string Name() const override { return "tdg_widget"; }
};

// A card that its module offers as a template with data.
class WidgetPairAdapter : public WinScreenWidgetAdapterBase {
public:
    WidgetPairAdapter(const ui::cards::JexoWidgetDataPair& pair, int priority)
        : WinScreenWidgetAdapterBase(pair.WidgetPrefab, priority), Data(pair.Data) {}

protected:
    void InitializeInternal(int index) override;

    std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> Data;
};

class TournamentsWidgetAdapter : public WidgetPairAdapter {
public:
    using WidgetPairAdapter::WidgetPairAdapter;
    std::string Name() const override { return "tournament_widget"; }
};

// A live event's card, or the wallets card. These may have an animation of their own, and may be scrolled into view
// for it.
class EventCoreWidgetAdapter : public WidgetPairAdapter {
public:
    EventCoreWidgetAdapter(const ui::cards::JexoWidgetDataPair& pair, WinScreenWidgetsAnimationQueue& widgetScroller,
                           int priority, uint32_t eventId = 0);

    std::string Name() const override { return "event_core_" + std::to_string(_eventId) + "_widget"; }
    const ui::cards::JexoAbstractWidgetControllerData* EventCoreData() const override { return Data.get(); }
    void PlayWidgetAnimation(Action onComplete, const Object* target) override;
    void OnWidgetTerminationRequest(const JexoId& id) override;

private:
    bool IsNeedFocusOnAnimation() const;

    Ref<WinScreenWidgetsAnimationQueue> _widgetScroller;
    uint32_t _eventId;
    Tween::Pointer _focusSequence;
};

}  // namespace vellicor::screens
