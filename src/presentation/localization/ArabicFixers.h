#pragma once

#include "engine/Component.h"
#include "presentation/localization/MirroredElement.h"

namespace vellicor::presentation {

class LocalizationControllerBase;

// Base of what stands the other way round in languages that are read from the right.
class ArabicComponent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ArabicComponent, Component>(); }

protected:
    // Binds the controller and follows the language from here on.
    void Follow();
    bool IsArabic() const;
    virtual void OnLanguageChange() = 0;

    Ref<LocalizationControllerBase> _localizationController;
};

// Mirrors a text whose words come from elsewhere.
class TmpArabicFixer : public ArabicComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<TmpArabicFixer, ArabicComponent>();
        fields("needArabicScaleInverse", &TmpArabicFixer::NeedArabicScaleInverse);
        fields("automaticFirstUpdate", &TmpArabicFixer::AutomaticFirstUpdate);
    }

    bool NeedArabicScaleInverse = true;
    bool AutomaticFirstUpdate = true;

    void OnStarted() override;

protected:
    void OnLanguageChange() override;

private:
    Ref<Text> _textField;
    Vec3 _scale;
    HorizontalAlignment _alignment{};
    bool _isInverted = false;
};

// Flips any element.
class TransformArabicFixer : public ArabicComponent {
public:
    static void Describe(auto& fields) { fields.template Class<TransformArabicFixer, ArabicComponent>(); }

    void UpdateTransform();  // once more

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnLanguageChange() override;
    virtual void OnUpdateTransform();

private:
    bool _isDirty = false;
    bool _alreadyReverted = false;
};

// Mirrors a rectangle of the layout about its own middle.
class LocalizedRectTransform : public ArabicComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedRectTransform, ArabicComponent>();
        fields("needArabicScaleInverse", &LocalizedRectTransform::NeedArabicScaleInverse);
        fields("needInversePosition", &LocalizedRectTransform::NeedInversePosition);
    }

    bool NeedArabicScaleInverse = true;
    bool NeedInversePosition = false;

    void OnCreated() override;

protected:
    void OnLanguageChange() override;

private:
    MirroredElement _element;
};

// A text of a key with the font that it has; Arabic always shows Arabic-Indic digits.
class LocalizedTextField : public ArabicComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTextField, ArabicComponent>();
        fields("key", &LocalizedTextField::Key);
        fields("needArabicScaleInverse", &LocalizedTextField::NeedArabicScaleInverse);
        fields("needArabicFix", &LocalizedTextField::NeedArabicFix);
    }

    std::string Key;
    bool NeedArabicScaleInverse = true;
    bool NeedArabicFix = true;

    void OnStarted() override;

protected:
    void OnLanguageChange() override;

private:
    Ref<Text> _textField;
    Vec3 _scale;
    HorizontalAlignment _alignment{};
};

}  // namespace vellicor::presentation
