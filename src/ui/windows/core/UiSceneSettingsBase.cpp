/*
 * Finds a component by class among those of the template's prototype; if several fit, the first
 * one is returned.
 */
#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::ui {

const Component* FindOnRoot(const Template* asset, const ClassInfo& type) {
    if (!asset) return nullptr;
    for (const auto& component : asset->Prototype().Components()) {
        if (component->Type().Class->Is(type)) return component.get();
    }
    return nullptr;
}

}  // namespace vellicor::ui
