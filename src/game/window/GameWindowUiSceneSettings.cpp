/*
 * Picks the template of the game screen: the default one, or the three-column one when the current
 * screen design asks for it. The design is asked again on each request, and the tablet flag and
 * the orientation play no part.
 */
#include "game/window/GameWindowUiSceneSettings.h"

#include "app/common/OptionalService.h"
#include "engine/Log.h"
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
    if (!HasThreeColumns()) return _defaultView;
    // A missing three-column template is reported here and replaced by the default, while
    // GetAllView just leaves it out of the list.
    if (!_threeColumnView) LogError(Name() + " sets no 'threeColumnView', so the default view is used");
    return _threeColumnView ? _threeColumnView : _defaultView;
}

GameWindowUiSceneSettings::Templates GameWindowUiSceneSettings::GetAllView(bool) const {
    Templates views{_defaultView};
    if (HasThreeColumns() && _threeColumnView) views.push_back(_threeColumnView);
    return views;
}

}  // namespace vellicor::game
