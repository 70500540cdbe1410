#pragma once

#include <memory>
#include <vector>

#include "liveops/events/kit/ui/SpendFlight.h"
#include "liveops/events/preparation/screen/EventPreparationWalletAnimationSettings.h"
#include "ui/controls/TextPill.h"

namespace vellicor::preparation {

// The currency on the event's screen, and its flight into the steps. Its own node, which has a canvas, is the place in
// the middle of the screen where the spent currency gathers first.
class PreparationEventScreenUiWallet : public events::SpendFlight {
public:
    using Settings = EventPreparationWalletAnimationSettings;

    struct Spending {
        uint32_t Amount = 0, FinalBalance = 0;
        std::vector<Ref<Node>> Targets;  // at least one
        bool PaysSeveralSteps = false;
        bool IsMirrored = false;
        int SortingOrder = 0;  // of the screen
    };

    static void Describe(auto& fields) {
        fields.template Class<PreparationEventScreenUiWallet, events::SpendFlight>();
        fields("pill", &PreparationEventScreenUiWallet::_pill);
        fields("icon", &PreparationEventScreenUiWallet::_icon);
    }

    void Configure(std::shared_ptr<Sprite> currencyIcon, std::shared_ptr<const Settings> settings);
    void SetActive(bool active) { _pill->GetNode()->SetActive(active); }
    void SetValue(uint32_t count) { _pill->SetText(std::to_string(count)); }
    void PlaceInParent();

    // `onArrived` is called when the currency reaches the steps.
    Sequence::Pointer DoSpendAnimation(const Spending& spending, Action onArrived);

private:
    std::vector<Vec3> PathOf(const Leg& leg) const override;
    size_t TargetOf(size_t fly, size_t targets) const override;
    const FlyPoint* ExtraPoint(size_t index) const override;

    Ref<ui::TextPill> _pill;
    Ref<Image> _icon;
    std::shared_ptr<const Settings> _settings;
};

}  // namespace vellicor::preparation
