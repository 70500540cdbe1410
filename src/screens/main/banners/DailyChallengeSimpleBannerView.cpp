#include "screens/main/banners/DailyChallengeSimpleBannerView.h"

#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "core/extensions/TextMask.h"
#include "engine/DateTime.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::screens {

void DailyChallengeSimpleBannerView::UpdateDateText() {
    auto texts = ProjectContext::TryGetInstance<presentation::LocalizationController>();
    if (!_dateText || !texts) return;
    const DateTime today = DateTime::Today();
    _dateText->SetText(FillMask(texts->GetValueByKey(fmt::format("month_{:02}_day", today.Month())), today.Day()));
}

}  // namespace vellicor::screens
