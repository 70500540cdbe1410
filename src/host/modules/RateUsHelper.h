#pragma once

#include "engine/drawing/Image.h"
#include "engine/ui/Button.h"
#include "host/DeviceModule.h"

namespace vellicor::host {

// The store's side of a rating: its review dialog, and the game's page.
class RateUsHelper : public DeviceModule {
public:
    static constexpr const char* ClassName = "com.talvenor.rateus.RateUsHelper";

    explicit RateUsHelper(std::shared_ptr<Device> device);
};

// Stands in for the store's review dialog, beside a Notice. The chosen stars go to the outbox.
class RatingDialog : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RatingDialog, Component>();
        fields("stars", &RatingDialog::_stars);
        fields("submit", &RatingDialog::_submit);
        fields("litColor", &RatingDialog::_litColor);
        fields("unlitColor", &RatingDialog::_unlitColor);
    }

    void OnCreated() override;

private:
    void Choose(int stars);
    void Submit();

    std::vector<Ref<Button>> _stars;
    Ref<Button> _submit;
    Color _litColor, _unlitColor;
    int _chosen = 0;
};

}  // namespace vellicor::host
