#pragma once

#include <vector>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Object.h"

namespace vellicor::screens {

class WinScreenView;

// Lets a feature add something to the win screen, which knows nothing of it.
class IWinScreenModifier {
public:
    virtual ~IWinScreenModifier() = default;
    virtual void OnInitialize(WinScreenView& view) {}
    virtual void OnUnInitialize() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
};

// Calls several modifiers in the order of adding.
class WinScreenModifierCollection : public IWinScreenModifier {
public:
    using List = std::vector<std::shared_ptr<IWinScreenModifier>>;

    explicit WinScreenModifierCollection(std::shared_ptr<const List> modifiers = {})
        : _modifiers(std::move(modifiers)) {}

    void OnInitialize(WinScreenView& view) override { CallAll(&IWinScreenModifier::OnInitialize, view); }
    void OnUnInitialize() override { CallAll(&IWinScreenModifier::OnUnInitialize); }
    void OnShow() override { CallAll(&IWinScreenModifier::OnShow); }
    void OnHide() override { CallAll(&IWinScreenModifier::OnHide); }
    void OnSubscribe() override { CallAll(&IWinScreenModifier::OnSubscribe); }
    void OnUnsubscribe() override { CallAll(&IWinScreenModifier::OnUnsubscribe); }

private:
    void CallAll(auto hook, auto&... arguments) const {
        if (!_modifiers) return;
        for (const auto& modifier : List(*_modifiers)) (*modifier.*hook)(arguments...);
    }

    std::shared_ptr<const List> _modifiers;
};

// The registry, which features fill during the start.
class WinScreenModifierProvider : public Object {
public:
    void AddModifier(std::shared_ptr<IWinScreenModifier> modifier) { _modifiers->push_back(std::move(modifier)); }
    void RemoveModifier(const std::shared_ptr<IWinScreenModifier>& modifier) { RemoveFirst(*_modifiers, modifier); }
    // The collection shares the registry's list, so it also sees later changes.
    WinScreenModifierCollection GetModifiers() const { return WinScreenModifierCollection(_modifiers); }

private:
    std::shared_ptr<WinScreenModifierCollection::List> _modifiers =
        std::make_shared<WinScreenModifierCollection::List>();
};

}  // namespace vellicor::screens
