/*
 * Lists of themed elements that wait for an event before they apply anything. EventInitialize
 * fetches the event's themes and has the base class apply the list; Apply then hands each element
 * to the Put of the concrete list, together with the themes. The concrete lists differ only in the
 * kind of element and in what Put does with it.
 */
#pragma once

#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/ui/EventThemes.h"
#include "presentation/themes/ThemedLists.h"

namespace vellicor::events {

// A themed list whose keys are those of an event, or else of the game. A key that neither has changes nothing.
template <class Element>
class EventThemedList : public presentation::ThemedListBase<Element>, public IEventBound {
public:
    void EventInitialize(uint32_t eventType, uint32_t eventId) override {
        // The first event stays for good; once there are themes, later calls do nothing.
        if (_themes) return;
        _themes = ThemesOfEvent(eventType, eventId);
        // `this->` is needed because the base class depends on the template parameter, so the bare
        // name would not be looked up there.
        this->OnApply();
    }

protected:
    // Called only with themes at hand, so an override need not check for them.
    virtual void Put(const Element& element, const IFastThemesAccess& themes) = 0;

private:
    // Being final, it keeps the check for themes in one place: the base class may apply the list
    // before the event is known, and nothing happens then.
    void Apply(Element& element) final {
        if (_themes) Put(element, *_themes);
    }

    // Null until the event is known, which also tells EventInitialize whether it has run.
    std::shared_ptr<IFastThemesAccess> _themes;
};

class CommonEventsThemedColorList : public EventThemedList<presentation::ThemedColorData> {
public:
    static void Describe(auto& fields) {
        // The base named here is ThemedComponent, past the templates in between, so each concrete
        // list describes the inherited `_elements` itself.
        fields.template Class<CommonEventsThemedColorList, presentation::ThemedComponent>();
        fields("elements", &CommonEventsThemedColorList::_elements);
    }

protected:
    void Put(const presentation::ThemedColorData& element, const IFastThemesAccess& themes) override;
};

class CommonEventsThemedSpriteList : public EventThemedList<presentation::ThemedSpriteData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonEventsThemedSpriteList, presentation::ThemedComponent>();
        fields("elements", &CommonEventsThemedSpriteList::_elements);
    }

protected:
    void Put(const presentation::ThemedSpriteData& element, const IFastThemesAccess& themes) override;
};

// Shows or hides nodes.
class CommonEventsThemedStateList : public EventThemedList<presentation::ThemedStateData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonEventsThemedStateList, presentation::ThemedComponent>();
        fields("elements", &CommonEventsThemedStateList::_elements);
    }

protected:
    void Put(const presentation::ThemedStateData& element, const IFastThemesAccess& themes) override;
};

}  // namespace vellicor::events
