#include "host/modules/RateUsHelper.h"

#include "core/utils/ApplicationUtils.h"
#include "host/Notice.h"
#include "host/Outbox.h"

namespace vellicor::host {

RateUsHelper::RateUsHelper(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("ShowRateUsDialog", [] { Notice::ShowPage("host/rating"); });
    Method("OpenAppInPlayStore", [this](const std::string& packageId) {
        ApplicationUtils::OpenURL({}, _device->Settings().StorePage + packageId);
    });
}

void RatingDialog::OnCreated() {
    int count = 0;
    for (const Ref<Button>& star : _stars) star->Clicked.AddCall(this, [this, stars = ++count] { Choose(stars); });
    _submit->Clicked.Add(this, &RatingDialog::Submit);
    Choose(0);
}

void RatingDialog::Choose(int stars) {
    _chosen = stars;
    for (const Ref<Button>& star : _stars) star->Get<Image>()->SetColor(stars-- > 0 ? _litColor : _unlitColor);
    _submit->SetInteractable(_chosen > 0);
}

void RatingDialog::Submit() {
    JsonValue rating;
    rating["stars"] = _chosen;
    Outbox::Put("rating", rating);
    Get<Notice>()->Dismiss();
}

}  // namespace vellicor::host
