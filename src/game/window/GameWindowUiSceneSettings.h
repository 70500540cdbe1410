#pragma once

#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::game {

class IGameScreenDesign;

// The templates of the game screen: one for all devices, and one with a deck of three columns that tablets may get.
class GameWindowUiSceneSettings : public ui::UiSceneSettingsBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowUiSceneSettings, UiSceneSettingsBase>();
        fields("view", &GameWindowUiSceneSettings::_defaultView);
        fields("threeColumnView", &GameWindowUiSceneSettings::_threeColumnView);
    }

    bool IsTutorial = false;  // the level about to be opened is the first of all

    using UiSceneSettingsBase::GetTemplate;
    TemplatePointer GetViewController(const ClassInfo&, bool) const override { return nullptr; }
    TemplatePointer GetTemplate(const ClassInfo&, bool) const override { return nullptr; }
    TemplatePointer GetView(const ClassInfo& type, bool isTablet, ui::JexoScreenOrientation orientation) const override;
    bool ReplaceTemplate(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    bool ReplaceViewController(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    bool ReplaceView(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    Templates GetAllVc(bool) const override { return {}; }
    Templates GetAllView(bool isTablet) const override;
    Templates GetAllTemplates(bool) const override { return {}; }

private:
    TemplatePointer _defaultView, _threeColumnView;
};

}  // namespace vellicor::game
