#include "game/window/GameWindowUiSceneSettings.h"

#include "app/common/OptionalService.h"
#include "game/window/GameWindowView.h"
#include "game/window/IGameScreenDesign.h"

namespace vellicor::game {

namespace {

bool HasThreeColumns() {
    return app::OptionalService<IGameScreenDesign>().GetGameWindowType() ==
           GameWindowType::BigThreeColumnDeckLandscapeOnly;
}

}  // namespace

GameWindowUiSceneSettings::TemplatePointer GameWindowUiSceneSettings::GetView(const ClassInfo& type, bool,
                                                                              ui::JexoScreenOrientation) const {
    if (&type != &ClassOf<GameWindowView>()) return nullptr;
    return HasThreeColumns() ? _threeColumnView : _defaultView;
}

GameWindowUiSceneSettings::Templates GameWindowUiSceneSettings::GetAllView(bool) const {
    Templates views{_defaultView};
    if (HasThreeColumns()) views.push_back(_threeColumnView);
    return views;
}

}  // namespace vellicor::game
