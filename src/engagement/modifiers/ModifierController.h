/*
 * Defines modifiers on payouts, the badges that show them, and the interfaces that supply both.
 * The combined controller implements the same provider interfaces it consumes, so callers can
 * treat many sources as one. Badge data travels together with the template it belongs to, and a
 * refresh event tells listeners to fetch the whole list again.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/time/JexoId.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::engagement {

// ModifiersApplier tests for these two kinds, so a new one would leave amounts unchanged until it
// is handled there.
enum class ModifierType { Multiplication = 0, Addition = 1 };

// A multiplier or a bonus on what a live module pays out.
struct ModifierData {
    JexoId Id;
    ModifierType Type = ModifierType::Multiplication;
    // Together with the default type this multiplies by 1, so a default modifier changes nothing.
    uint32_t Value = 1;
};

struct ModifierBadgeData {
    JexoId Id;
};

// Shows that a modifier is active.
class ModifierBadgeBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ModifierBadgeBase, Component>(); }

    // Stores a copy and shows nothing by itself; Show is a separate step.
    void Init(const ModifierBadgeData& data) { _data = data; }
    const ModifierBadgeData& Data() const { return _data; }
    virtual void Show() = 0;
    virtual void Hide() = 0;
    Event<> OnHidden;

private:
    ModifierBadgeData _data;
};

struct ModifierBadgeDataPair {
    std::shared_ptr<engine::Template> Template;  // of a ModifierBadgeBase
    ModifierBadgeData Data;
};

class IModifierProvider {
public:
    virtual ~IModifierProvider() = default;
    virtual std::vector<ModifierData> GetModifiers(const JexoId& moduleId) = 0;
};

class IModifierUiProvider {
public:
    virtual ~IModifierUiProvider() = default;
    // Carries no data, so a listener has to call GetAllModifierBadges to learn what has changed.
    Event<> ModifierBadgesUpdateRequired;
    virtual std::vector<ModifierBadgeDataPair> GetAllModifierBadges() = 0;
};

// The virtual destructor lets an implementation be destroyed through this interface, which asks
// for nothing else.
class IModifierProgressController {
public:
    virtual ~IModifierProgressController() = default;
};

class IModifierController : public IModifierProvider, public IModifierUiProvider, public IModifierProgressController {};

// Gathers the modifiers and the badges of all providers, in the order of the providers.
class ModifierController : public Object, public IModifierController {
public:
    ModifierController(std::vector<std::shared_ptr<IModifierProvider>> modifierProviders,
                       std::vector<std::shared_ptr<IModifierUiProvider>> modifierUiProviders,
                       std::vector<std::shared_ptr<IModifierProgressController>> progressControllers);

    std::vector<ModifierData> GetModifiers(const JexoId& moduleId) override;
    std::vector<ModifierBadgeDataPair> GetAllModifierBadges() override;

private:
    // Raises the controller's own event, so listeners need not know the single providers.
    void OnBadgesUpdateRequired() { ModifierBadgesUpdateRequired(); }

    std::vector<std::shared_ptr<IModifierProvider>> _modifierProviders;
    std::vector<std::shared_ptr<IModifierUiProvider>> _modifierUiProviders;
    // Shared ownership keeps these alive as long as the controller.
    std::vector<std::shared_ptr<IModifierProgressController>> _progressControllers;
};

}  // namespace vellicor::engagement
