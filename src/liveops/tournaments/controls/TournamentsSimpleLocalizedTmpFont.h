#pragma once

#include "engine/Component.h"
#include "presentation/localization/MirroredElement.h"

namespace vellicor::tournaments {

// Turns a label back in a window that is mirrored for Arabic. Unlike LocalizedTmpFont it leaves the font alone.
class TournamentsSimpleLocalizedTmpFont : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsSimpleLocalizedTmpFont;
        fields.template Class<Self, Component>();
        fields("needArabicScaleInverse", &Self::NeedArabicScaleInverse);
        fields("needInversePosition", &Self::NeedInversePosition);
    }

    bool NeedArabicScaleInverse = true;
    bool NeedInversePosition = false;

    void OnCreated() override;

private:
    void OnLanguageChange();

    presentation::MirroredElement _element;
};

}  // namespace vellicor::tournaments
