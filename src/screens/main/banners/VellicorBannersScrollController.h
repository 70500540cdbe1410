#pragma once

#include "engine/Application.h"
#include "ui/banners/BannersScrollController.h"

namespace vellicor::screens {

// Remembers, for the whole run, the page to which the player has dragged the gallery's carousel.
class VellicorBannersScrollController : public ui::banners::BannersScrollController {
public:
    static void Describe(auto& fields) {
        fields.template Class<VellicorBannersScrollController, BannersScrollController>();
    }

    static int UserSnapIndex() { return App().Shared<Page>().Index; }  // -1 before the first drag

    void OnEndDrag(PointerEvent& event) override {
        BannersScrollController::OnEndDrag(event);
        App().Shared<Page>().Index = SnapIndex();
    }

private:
    struct Page {
        int Index = -1;
    };
};

}  // namespace vellicor::screens
