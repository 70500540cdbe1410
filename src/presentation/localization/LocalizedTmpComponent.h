#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "presentation/localization/ProjectFontStyle.h"

namespace vellicor::engine {
class Text;
}

namespace vellicor::presentation {

class ITmpFont;
class LocalizationControllerBase;
class TmpFontsControllerBase;

// Base of the components that make a text follow the language.
class LocalizedTmpComponent : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTmpComponent, Component>();
        fields("needUpdateFontStyleSettings", &LocalizedTmpComponent::NeedUpdateFontStyleSettings);
        fields("fontStyle", &LocalizedTmpComponent::_fontStyle);
    }

    bool NeedUpdateFontStyleSettings = true;  // also the style's size and spacing, not only its font
    // After the text or its font has changed; whoever measures it does so again.
    Event<> Changed;
    void InvokeChanged() { Changed(); }

    ProjectFontStyle GetProjectFontStyle() const { return _fontStyle; }
    void SetProjectFontStyle(ProjectFontStyle style);

    Text* GetTextField() const { return _textField.Get(); }

    // The one-time start, by itself when the element first becomes active: what is drawn next is in the language
    // already. Whoever sets or measures a text before that calls it first.
    void OnFirstActivated();

    void OnCreated() override;
    void OnEnabled() override { OnFirstActivated(); }

protected:
    virtual void CreateLocalizationController();
    virtual void CreateFontsController();
    virtual void OnLanguageChange() {}
    virtual void OnTextComponentsUpdate() {}
    virtual void UpdateFonts();
    virtual void FindElements();

    Ref<LocalizationControllerBase> _localizationController;
    Ref<TmpFontsControllerBase> _fontsController;
    Ref<Text> _textField;
    bool _isInitialized = false;

private:
    std::shared_ptr<ITmpFont> FontOfStyle() const;
    void Subscribe();

    ProjectFontStyle _fontStyle = ProjectFontStyle::BodyDefault;
};

}  // namespace vellicor::presentation
