#pragma once

#include <vector>

#include "engine/text/Text.h"
#include "screens/common/SelectivePositionConstraint.h"

namespace vellicor::screens {

class MainWindowView;

// The parts of the gallery that a feature may restyle or fill.
class MainWindowAbObjects : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MainWindowAbObjects, Component>();
        fields("streakPlace", &MainWindowAbObjects::StreakPlace);
        fields("mainScreenTitle", &MainWindowAbObjects::MainScreenTitle);
    }

    Ref<SelectivePositionConstraint> StreakPlace;
    Ref<Text> MainScreenTitle;
};

// A feature that changes the gallery and follows its life.
class IMainScreenModifier {
public:
    virtual ~IMainScreenModifier() = default;
    virtual void OnInitialize(MainWindowView& view, MainWindowAbObjects& abObjects) {}
    virtual void OnUnInitialize() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
};

// Passes each call on to the modifiers of a list that it shares with their provider.
class MainScreenModifierCollection : public IMainScreenModifier {
public:
    using List = std::vector<std::shared_ptr<IMainScreenModifier>>;

    explicit MainScreenModifierCollection(std::shared_ptr<const List> modifiers = {}) : _modifiers(std::move(modifiers)) {}

    void OnInitialize(MainWindowView& view, MainWindowAbObjects& abObjects) override {
        Tell(&IMainScreenModifier::OnInitialize, view, abObjects);
    }
    void OnUnInitialize() override { Tell(&IMainScreenModifier::OnUnInitialize); }
    void OnShow() override { Tell(&IMainScreenModifier::OnShow); }
    void OnHide() override { Tell(&IMainScreenModifier::OnHide); }
    void OnSubscribe() override { Tell(&IMainScreenModifier::OnSubscribe); }
    void OnUnsubscribe() override { Tell(&IMainScreenModifier::OnUnsubscribe); }

private:
    void Tell(auto method, auto&... arguments) {
        if (!_modifiers) return;
        for (const auto& modifier : List(*_modifiers)) (*modifier.*method)(arguments...);
    }

    std::shared_ptr<const List> _modifiers;
};

class MainScreenModifierProvider : public Object {
public:
    void AddModifier(std::shared_ptr<IMainScreenModifier> modifier) {
        if (!_modifiers) _modifiers = std::make_shared<MainScreenModifierCollection::List>();
        _modifiers->push_back(std::move(modifier));
    }
    void RemoveModifier(std::shared_ptr<IMainScreenModifier> modifier) {
        if (_modifiers) std::erase(*_modifiers, modifier);
    }
    // The collection sees later modifiers too, unless it was taken before the very first one was added.
    MainScreenModifierCollection GetModifiers() const { return MainScreenModifierCollection(_modifiers); }

private:
    std::shared_ptr<MainScreenModifierCollection::List> _modifiers;
};

}  // namespace vellicor::screens
