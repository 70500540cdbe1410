#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "liveops/events/kit/ui/SpendFlight.h"
#include "ui/controls/TextPill.h"

// What a book that is paid for shows of its currency.
namespace vellicor::bookstory {

// The player's balance, on a TextPill.
class EventsBookStoryCurrencyBadge : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryCurrencyBadge, Component>();
        fields("icon", &EventsBookStoryCurrencyBadge::IconImage);
    }

    Ref<Image> IconImage;

    uint32_t Value() const { return _value; }
    void SetValue(uint32_t value);

private:
    uint32_t _value = 0;
};

// What a page has taken, out of its price. Its node has a group.
class EventsBookStoryCurrencyProgress : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryCurrencyProgress;
        fields.template Class<Self, Component>();
        fields("icon", &Self::IconImage);
        fields("text", &Self::_progressText);
        fields("format", &Self::_progressFormat);
    }

    Ref<Image> IconImage;

    void SetProgress(uint32_t value, uint32_t target);
    Sequence::Pointer GetProgressAnimation(uint32_t from, uint32_t amount, uint32_t target);
    Tween::Pointer CreateHideAnimation(float duration);

private:
    Ref<Text> _progressText;
    std::string _progressFormat = "{0}/{1}";
};

// The flight from the badge to the page. The flies swell on their way, and loop outwards before they land.
class EventsBookStoryCurrencyAnimation : public events::SpendFlight {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryCurrencyAnimation, SpendFlight>();
        fields("badge", &EventsBookStoryCurrencyAnimation::_currencyBadge);
    }

    EventsBookStoryCurrencyAnimation();

    // The badge counts down meanwhile. A payment that gains several steps takes the large formation.
    Sequence::Pointer GetSpendAnimation(uint32_t amount, Node& target, bool isMultiple, bool isMirrored);

private:
    std::vector<Vec3> PathOf(const Leg& leg) const override;
    Tween::Pointer ScaleOf(Node& fly, const Leg& leg) const override;

    Ref<EventsBookStoryCurrencyBadge> _currencyBadge;
};

}  // namespace vellicor::bookstory
