/*
 * Mirrors a label according to whether the current language is Arabic, once on creation and again
 * at each language change.
 */
#include "liveops/tournaments/controls/TournamentsSimpleLocalizedTmpFont.h"

#include "engine/text/Text.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::tournaments {

void TournamentsSimpleLocalizedTmpFont::OnCreated() {
    _element.Remember(GetNode(), Get<Text>());
    Ref(presentation::LocalizationControllerBase::Instance())
        ->OnLanguageChange.Add(this, &TournamentsSimpleLocalizedTmpFont::OnLanguageChange);
    OnLanguageChange();
}

void TournamentsSimpleLocalizedTmpFont::OnLanguageChange() {
    // With the flag off the element is never touched, so NeedInversePosition has no effect either.
    if (!NeedArabicScaleInverse) return;
    _element.Set(presentation::LocalizationControllerBase::Instance()->IsArabic(), NeedInversePosition);
}

}  // namespace vellicor::tournaments
