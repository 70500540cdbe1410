#pragma once

#include <memory>
#include <vector>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Log.h"
#include "engine/Object.h"

namespace vellicor::screens {

// A feature that adds something to a screen, which knows nothing of it, and follows the screen's life.
template <class... Parts>
class ScreenModifier {
public:
    virtual ~ScreenModifier() = default;
    virtual void OnInitialize(Parts&... parts) {}
    virtual void OnUnInitialize() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
};

// Passes each call on to the modifiers of a list that it shares with their provider, in the order of adding.
template <class... Parts>
class ScreenModifierCollection : public ScreenModifier<Parts...> {
public:
    using Modifier = ScreenModifier<Parts...>;
    using List = std::vector<std::shared_ptr<Modifier>>;

    explicit ScreenModifierCollection(std::shared_ptr<const List> modifiers = {}) : _modifiers(std::move(modifiers)) {}

    void OnInitialize(Parts&... parts) override { CallAll(&Modifier::OnInitialize, parts...); }
    void OnUnInitialize() override { CallAll(&Modifier::OnUnInitialize); }
    void OnShow() override { CallAll(&Modifier::OnShow); }
    void OnHide() override { CallAll(&Modifier::OnHide); }
    void OnSubscribe() override { CallAll(&Modifier::OnSubscribe); }
    void OnUnsubscribe() override { CallAll(&Modifier::OnUnsubscribe); }

private:
    void CallAll(auto hook, auto&... arguments) const {
        if (!_modifiers) return;
        // A feature that fails leaves the screen and the other features at work.
        for (const auto& modifier : List(*_modifiers)) Contain([&] { (*modifier.*hook)(arguments...); });
    }

    std::shared_ptr<const List> _modifiers;
};

// The registry, which features fill during the start.
template <class... Parts>
class ScreenModifierProvider : public Object {
public:
    using Collection = ScreenModifierCollection<Parts...>;

    void AddModifier(std::shared_ptr<ScreenModifier<Parts...>> modifier) {
        if (!_modifiers) _modifiers = std::make_shared<typename Collection::List>();
        _modifiers->push_back(std::move(modifier));
    }
    void RemoveModifier(const std::shared_ptr<ScreenModifier<Parts...>>& modifier) {
        if (_modifiers) RemoveFirst(*_modifiers, modifier);
    }
    // The collection sees later modifiers too, unless it was taken before the very first one was added.
    Collection GetModifiers() const { return Collection(_modifiers); }

private:
    std::shared_ptr<typename Collection::List> _modifiers;
};

}  // namespace vellicor::screens
