/*
 * Adds two optional effects for Arabic to the base, both off by default, so that a plain use only
 * sets the font.
 */
#pragma once

#include "presentation/localization/LocalizedTmpComponent.h"
#include "presentation/localization/MirroredElement.h"

namespace vellicor::presentation {

// Gives a text, whose words come from elsewhere, the font of the language.
class LocalizedTmpFont : public LocalizedTmpComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTmpFont, LocalizedTmpComponent>();
        fields("needArabicRtlSet", &LocalizedTmpFont::NeedArabicRtlSet);
        fields("needArabicScaleInverse", &LocalizedTmpFont::NeedArabicScaleInverse);
        fields("needInversePosition", &LocalizedTmpFont::NeedInversePosition);
    }

    // When on, the direction is set for every language, which turns it back after a switch away
    // from Arabic.
    bool NeedArabicRtlSet = false;
    bool NeedArabicScaleInverse = false;
    // Only passed on to the mirroring, so it has no effect unless NeedArabicScaleInverse is on.
    bool NeedInversePosition = false;

protected:
    void OnLanguageChange() override { UpdateArabic(); }
    void FindElements() override;

private:
    void UpdateArabic();

    MirroredElement _element;
};

}  // namespace vellicor::presentation
