#pragma once

#include "presentation/localization/LocalizedTmpComponent.h"
#include "presentation/localization/MirroredElement.h"

namespace vellicor::presentation {

class ArabicTaggedString;

// An older way to show the text of a key, which puts Arabic into the order in which it is seen. Templates of today use
// LocalizedTmpTextFieldV2 alone: where both meet on one element, it is mirrored twice.
class LocalizedTmpTextField : public LocalizedTmpComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTmpTextField, LocalizedTmpComponent>();
        fields("key", &LocalizedTmpTextField::_key);
        fields("needUpdateFonts", &LocalizedTmpTextField::NeedUpdateFonts);
        fields("needArabicFix", &LocalizedTmpTextField::NeedArabicFix);
        fields("needArabicScaleInverse", &LocalizedTmpTextField::NeedArabicScaleInverse);
        fields("needPreserveTags", &LocalizedTmpTextField::NeedPreserveTags);
        fields("needFixLinesOrder", &LocalizedTmpTextField::NeedFixLinesOrder);
        fields("needFixLinesOrderDynamically", &LocalizedTmpTextField::NeedFixLinesOrderDynamically);
        fields("useHinduIfPossible", &LocalizedTmpTextField::UseHinduIfPossible);
        fields("needInversePosition", &LocalizedTmpTextField::NeedInversePosition);
    }

    bool NeedUpdateFonts = true;
    bool NeedArabicFix = true;
    bool NeedArabicScaleInverse = true;  // for texts inside windows that are mirrored as a whole
    bool NeedPreserveTags = false;
    bool NeedFixLinesOrder = false;  // for texts of several lines
    bool NeedFixLinesOrderDynamically = false;
    bool UseHinduIfPossible = true;
    bool NeedInversePosition = false;

    const std::string& Key() const { return _key; }
    void SetKey(std::string key);  // shows its text at once
    void UpdateTextValue();

    void OnResized() override;

protected:
    void OnLanguageChange() override { UpdateTextValue(); }
    void OnTextComponentsUpdate() override { UpdateTextValue(); }
    void UpdateFonts() override;

private:
    void ShowArabic(const std::string& text);
    void FixArabicLinesOrder(const std::string& text);

    std::string _key;
    MirroredElement _element;
    std::string _arabicTextWithoutBreaks;
    float _previousTransformWidth = 0;
    bool _hasDelayedLinesOrderFix = false;
    std::shared_ptr<ArabicTaggedString> _taggedString;
};

// Shows the text of a key in the current language. Arabic is laid out from the right, in its own order and with its
// digits as they are. Without a key it leaves the words to others, who give them to the text as they are.
class LocalizedTmpTextFieldV2 : public LocalizedTmpComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTmpTextFieldV2, LocalizedTmpComponent>();
        fields("key", &LocalizedTmpTextFieldV2::_key);
        fields("needArabicFix", &LocalizedTmpTextFieldV2::NeedArabicFix);
        fields("needScaleInverse", &LocalizedTmpTextFieldV2::NeedScaleInverse);
        fields("needPreserveTags", &LocalizedTmpTextFieldV2::NeedPreserveTags);
        fields("needInversePosition", &LocalizedTmpTextFieldV2::NeedInversePosition);
    }

    bool NeedArabicFix = true;
    bool NeedScaleInverse = true;
    bool NeedPreserveTags = false;
    bool NeedInversePosition = false;

    const std::string& Key() const { return _key; }
    void SetKey(std::string key);
    void UpdateTextValue();

protected:
    void OnLanguageChange() override { UpdateTextValue(); }
    void OnTextComponentsUpdate() override { UpdateTextValue(); }

private:
    std::string _key;
    bool _hasKey = false;  // also an empty one, once it was set
    MirroredElement _element;
};

}  // namespace vellicor::presentation
