/*
 * Adds the component classes of the debug menu to the application's component registry. The
 * classes are passed as template arguments in several calls, which all fill the same registry, so
 * the split into calls is only a grouping: base views, full views, list parts, layout helpers,
 * input controls and pickers. No component is created here.
 */
#include "devtools/menu/InstallMenu.h"

#include "devtools/menu/views/PirkTabListItem.h"
#include "devtools/menu/views/PirkViewMain.h"
#include "devtools/menu/views/PirkViewMainTabStyle.h"
#include "devtools/menu/views/PirkViewOptions.h"
#include "devtools/menu/views/PirkViewSmall.h"
#include "devtools/menu/widgets/DebugWidgets.h"
#include "devtools/menu/widgets/PirkListRows.h"
#include "devtools/menu/widgets/PirkPickers.h"
#include "devtools/menu/widgets/PirkScrollView.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::devtools {

void InstallMenuClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PirkUiTemplates, PirkFastMenu, PirkScrollInputGuard, PirkHint>();

    // Both full views, PirkViewMain and PirkViewMainTabStyle, have to be registered, because
    // PirkController::OpenFullView picks one of them at run time from a setting.
    registry.Add<PirkView, PirkDraggable, PirkViewTiny, PirkViewSmall, PirkViewSimple>();
    registry.Add<PirkViewMain, PirkViewMainTabStyle, PirkViewItem, PirkTabListSimpleItem>();
    registry.Add<PirkHeader, PirkViewOptions, PirkTabListItem, PirkTabListItemDragClone, PirkDragController>();

    registry.Add<FlipImageY, PirkSplitable, TrimWidth, PirkResolutionDepended>();
    registry.Add<PirkLabel, PirkSpace, PirkHorizontLay, PirkButton, PirkDropdownList, PirkScrollView>();
    registry.Add<PirkDirItem, PirkFileItem, PirkReflectionListItem>();
    registry.Add<PirkToggle, PirkToggleColor, PirkToggleObject, PirkToggleSwitch>();
    registry.Add<PirkSlider, PirkSliderPointerUpHandler, PirkInputField, PirkInputFieldWithButtons>();
    registry.Add<PirkColorPicker, PirkDragArea>();
    registry.Add<PirkRoll, PirkPickerDate, PirkPickerTime, PirkButtonDate, PirkButtonTime>();
    registry.Add<DebugIterator>();
}

}  // namespace vellicor::devtools
